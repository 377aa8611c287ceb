import * as fuel from './fuel/host'
import * as help from './help/host'
import * as ledger from './ledger/host'
import * as marketplace from './marketplace/host'
import type { Chosen } from './moduleHost'
import * as safety from './safety/host'
import * as stories from './stories/host'
import * as tracking from './tracking/host'

const modules = [tracking, ledger, marketplace, safety, fuel, help, stories] as const
type Module = (typeof modules)[number]

export const hostSides = modules.map(({ hostSide }) => hostSide)

/** What the owner can open from the host's home. */
export const features = modules.flatMap<Module['features'][number]>(({ features }) => features)
export type FeatureKey = (typeof features)[number]['key']

/** Names are unique over all modules. */
export const moduleChoices: AllOf<Module['choices']> = Object.assign(
  {},
  ...modules.map(({ choices }) => choices),
)

/** What is each of a union's types at once. */
type AllOf<Union> = (Union extends unknown ? (one: Union) => void : never) extends (
  all: infer All,
) => void
  ? All
  : never

export type ModuleSwitches = Chosen<typeof moduleChoices>

export const initialModuleSwitches = Object.fromEntries(
  Object.entries(moduleChoices).map(([name, { options }]) => [name, Object.keys(options)[0]]),
) as ModuleSwitches
