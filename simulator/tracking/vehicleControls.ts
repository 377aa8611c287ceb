/*
 * Shows the menus of a truck and passes switching orders to its device. Both the feature route and
 * the relay route go through command, which either gives a reason for refusal or schedules the
 * change after the session's delay. The menus read the same controls at the present moment, so an
 * order shows up in them only once it is due. Nothing here waits: a change is stored with its time
 * and takes effect as the clock reaches it.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import { refuse, type ServiceEnv, succeed, wholeNumber } from '../services/envelope'
import { now, type Session } from '../services/session'
import type { Control, LiveTruck } from './liveTruck'

/** The menus of a truck, and the commands that its device follows. */
export const vehicleControls = new Hono<ServiceEnv>()

vehicleControls.get('/orvane/vehicle/:vId/bottom-menu', c => {
  const truck = c.env.truck(wholeNumber.parse(c.req.param('vId')))
  // A comma-separated list of keys, such as RELAY,DCM; without it nothing is hidden.
  const excluded = c.req.query('exclude_list')?.split(',') ?? []
  const wantsTop = c.req.query('is_top_required') === 'true'
  const relay = truck.controls.relay.isOn(now()) ? 'ON' : 'OFF'
  // The tiles come in the order of menuTexts, and only RELAY carries a status.
  const items = Object.entries(menuTexts).map(([key, text]) => {
    return { key, text, status: key === 'RELAY' ? relay : null, meta_data: null }
  })
  return succeed(c, {
    static_bottom_menu: { items: items.filter(({ key }) => !excluded.includes(key)) },
    top_bottom_menu: wantsTop ? { items: topMenu } : null,
    obd_bottom_menu: truck.hasControls ? { items: deviceMenu(truck) } : null,
  })
})

vehicleControls.post('/rest/orvane/vehicle/:vId/obd/change/:feature', async c => {
  const truck = c.env.truck(wholeNumber.parse(c.req.param('vId')))
  // Translates the name in the address into that of the control. An unknown feature fails the
  // parse, so no command is sent.
  const control =
    features[z.enum(['service', 'engine-lock', 'siren']).parse(c.req.param('feature'))]
  const { old_status, duration } = changeOrder.parse(await c.req.json())
  // The caller sends the status it saw, and the opposite is what it wants: OFF means turn on. The
  // actual state is not compared.
  const turnsOn = old_status === 'OFF'
  if (!truck.hasControls) return refuse(c, 'This vehicle has no such device', { status: 'FAILED' })
  const refusal = command(c.env, truck, control, turnsOn)
  if (refusal) return refuse(c, refusal, { status: 'FAILED' })
  // Plans the end together with the start: a duration of 86400 turns service mode off one day from
  // now. With null or 0 it stays on until it is switched off.
  if (control === 'serviceMode' && turnsOn && duration) truck.turn(control, false, now() + duration)
  return succeed(c, { status: 'DONE' })
})

// The relay is switched by a GET; "stopVehicle" turns it on, which cuts the fuel.
vehicleControls.get('/rest/orvane/vehicle/:order{startVehicle|stopVehicle}', c => {
  // The pattern in the route admits these two orders only, so other names under the same address
  // pass on to their own routes.
  const truck = c.env.truck(wholeNumber.parse(c.req.query('vId')))
  const refusal = command(c.env, truck, 'relay', c.req.param('order') === 'stopVehicle')
  return refusal ? refuse(c, refusal) : succeed(c, 'Command sent to the vehicle')
})

/** Sends a command on its way, or says why not. */
function command({ settings }: Session, truck: LiveTruck, control: Control, on: boolean) {
  // Refusals come first and leave the controls untouched. An ignored command gets past them and
  // returns undefined like a successful one, so the caller reports success although nothing was
  // turned.
  if (settings.refuseCommands) return 'The vehicle did not accept the command'
  if (truck.journey.sighting(now()).mode === 'NO_INFO') return 'The vehicle is in a no network zone'
  // The delay is set in milliseconds, the clock counts seconds: 20000 becomes 20.
  if (!settings.ignoreCommands) truck.turn(control, on, now() + settings.commandDelayMs / 1000)
}

function deviceMenu({ truck, controls }: LiveTruck) {
  const at = now()
  const status = (control: Control) => (controls[control].isOn(at) ? 'ON' : 'OFF')
  // Only an engine that Bluetooth can unlock as well is told to be on its way.
  const isUnlocking = truck.macId && controls.engineLock.isTurningOff(at)
  // The durations on offer are in seconds, from 86400 to 604800, the unit in which the change
  // order takes them back.
  return [
    {
      key: 'ENGINE',
      text: 'Lock engine',
      status: isUnlocking ? 'TURNING_OFF' : status('engineLock'),
      meta_data: { speed_limit: 30 },
    },
    { key: 'ALARM', text: 'Siren', status: status('siren'), meta_data: null },
    {
      key: 'SERVICE',
      text: 'Service mode',
      status: status('serviceMode'),
      meta_data: { duration_option_list: [1, 2, 3, 7].map(days => days * 86400) },
    },
  ]
}

/**
 * The keys must match the enum in the route. The literal types let the compiler check that each
 * value is a control.
 */
const features = { service: 'serviceMode', 'engine-lock': 'engineLock', siren: 'siren' } as const

/**
 * The duration may be missing, null or 0, all of which mean no planned end.
 */
const changeOrder = z.object({
  old_status: z.enum(['ON', 'OFF']),
  duration: z.int().min(0).nullish(),
})

/**
 * The order of the keys is the order on the menu.
 */
const menuTexts = {
  NAVIGATE: 'Navigate',
  SHARE: 'Share location',
  RELAY: 'Relay',
  GEOFENCE: 'Geofence',
  NEAR_BY: 'Nearby vehicles',
  VIEW_PUMPS: 'Fuel pumps',
  THEFT_REPORT: 'Theft report',
  PARKING: 'Parking lock',
  REPORTS: 'Reports',
  VEHICLE_SCORE: 'Vehicle score',
  INSIGHTS: 'Insights',
  DCM: 'Driver camera',
}

const topMenu = [
  { key: 'NAVIGATE', text: 'Navigate', status: null, meta_data: null },
  { key: 'PLAY_ROUTE', text: 'Play route', status: null, meta_data: null },
  { key: 'ROUTE_HISTORY', text: 'Route history', status: null, meta_data: null },
  { key: 'SHARE', text: 'Share', status: null, meta_data: null },
]
