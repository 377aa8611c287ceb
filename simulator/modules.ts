import * as fuel from './fuel/host'
import * as help from './help/host'
import * as ledger from './ledger/host'
import * as marketplace from './marketplace/host'
import type { Chosen } from './moduleHost'
import * as safety from './safety/host'
import * as stories from './stories/host'
import * as tracking from './tracking/host'

export const hostSides = [tracking, ledger, marketplace, safety, fuel, help, stories].map(
  ({ hostSide }) => hostSide,
)

/** Names are unique over all modules. */
export const moduleChoices = {
  ...tracking.choices,
  ...ledger.choices,
  ...marketplace.choices,
  ...safety.choices,
  ...fuel.choices,
  ...help.choices,
  ...stories.choices,
}

export type ModuleSwitches = Chosen<typeof moduleChoices>

export const initialModuleSwitches = Object.fromEntries(
  Object.entries(moduleChoices).map(([name, { options }]) => [name, Object.keys(options)[0]]),
) as ModuleSwitches
