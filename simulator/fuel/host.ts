import type { Choices, HostSide } from '../moduleHost'

export const choices = {} satisfies Choices

export const hostSide: HostSide = {
  methods: {
    getFuelSensorPageData: ({ switches }) => ({ vehicleId: String(switches.vehicle) }),
  },
}
