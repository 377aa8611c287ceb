/*
 * Offers the fuel sensor to the simulated host, with a switch for its state and a method that
 * names the truck to report on.
 */
import Fuel from 'lucide-react/icons/fuel'
import type { Choices, HostSide } from '../moduleHost'

export const features = [{ key: 'fuel_sensor', name: 'Fuel sensor', icon: Fuel }] as const

export const choices = {
  fuelSensor: {
    label: 'Fuel sensor',
    options: { working: 'Works', faulty: 'Reports a fault', unnamed: 'Host names no truck' },
  },
} satisfies Choices

export const hostSide: HostSide = {
  methods: {
    // 'unnamed' gives an object without vehicleId; otherwise the number goes out as a string.
    getFuelSensorPageData: ({ switches: { fuelSensor, vehicle } }) =>
      fuelSensor === 'unnamed' ? {} : { vehicleId: String(vehicle) },
  },
}
