import type { Choices, HostSide } from '../moduleHost'

export const choices = {} satisfies Choices

export const hostSide: HostSide = {}
