/*
 * Describes the safety score module to the simulated host: its feature, its switch and the one
 * method it may call.
 */
import ShieldCheck from 'lucide-react/icons/shield-check'
import type { Choices, HostSide } from '../moduleHost'
import { trucks } from '../tracking/fleet'

export const features = [{ key: 'vehicle_score', name: 'Safety score', icon: ShieldCheck }] as const

export const choices = {
  safetyStart: {
    label: 'Safety score',
    options: { fleet: 'Whole fleet', vehicle: 'Chosen vehicle' },
  },
} satisfies Choices

export const hostSide: HostSide = {
  methods: {
    // Null stands for the whole fleet; a chosen id that no truck has gives undefined.
    getVehicleNumber: ({ switches }) =>
      switches.safetyStart === 'vehicle'
        ? trucks.find(({ id }) => id === switches.vehicle)?.number
        : null,
  },
}
