import type { SimulatedHost } from './host'

/** Answers a question of the system. `action` is that of a request. */
export type Answer = (host: SimulatedHost, args: any, action: string) => unknown

/** What the host answers for a module: to requests by their path, and to methods of their own. */
export type HostSide = {
  requests?: Record<string, Answer>
  methods?: Record<string, Answer>
}

/** Choices on the simulator's page: their values with captions, the first one to begin with. */
export type Choices = Record<string, { label: string; options: Record<string, string> }>

export type Chosen<All extends Choices> = { [Name in keyof All]: keyof All[Name]['options'] }
