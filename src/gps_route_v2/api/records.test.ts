/*
 * Checks how the record schemas turn loose JSON into typed records and back: which keys survive,
 * what stands in for missing values, and when reading fails. The last test covers the comparison
 * of two locations.
 */
import { expect, test } from 'vitest'
import { read, write } from '../../core/rest/kinds'
import { CurrentLocation, sameCurrentLocation } from './currentLocation'
import { GeofenceRecord } from './geofences'
import { VehicleMenuSet } from './vehicleMenus'
import { VehicleSummary } from './vehicleSummary'

test('the host gets a truck with all keys in order, and without what it does not take', () => {
  const truck = read(VehicleSummary, {
    vNo: 'MH04KF2187',
    parkLockLat: 19,
    locDTO: { speed: '40', fuelOn: true, angle: 90, latLngDTO: { lat: 19.5, time: 7 } },
    bottomMessage: { showPenaltyElement: true, message: 'Pay' },
  })
  // Reading keeps this flag; it is writing that drops it.
  expect(truck.bottomMessage?.showPenaltyElement).toBe(true)
  // `speed`, `fuelOn` and `showPenaltyElement` went in but are not written. Missing values become
  // null and missing lists become []. A real number keeps its decimal point, so 90 is written as
  // 90.0, while the whole number 7 stays 7.
  expect(write(VehicleSummary, truck)).toBe(
    '{"disInKM":null,"drvName":null,"drvNo":null,"mode":null,' +
      '"locDTO":{"latLngDTO":{"lat":19.5,"lng":null,"addr":null,"city":null,"state":null,' +
      '"time":7,"displayTime":null},"ignState":null,"acState":null,"volt":null,"gsm":null,' +
      '"mode":null,"angle":90.0,"noInfoQVRemarks":null,"offlineLocation":null,' +
      '"cautionMessage":null,"lMode":null},"viewStatus":null,"raiseEscalation":null,' +
      '"renewalStatus":null,"locStatus":null,"helpChatNumber":null,"nextRenewalTime":null,' +
      '"hardwareType":null,"bottomMessage":{"messageCategory":null,"actionText":null,' +
      '"orderId":null,"actionTextEnum":null,"ticketStatus":null,"state":null,"message":"Pay",' +
      '"ticketId":[],"templateVariables":[]},"metadata":null,"dataSince":null,' +
      '"parkLockActive":null,"parkLockLat":19.0,"parkLockLng":null,"modelProductType":null,' +
      '"helplineNumber":null,"vId":null,"vNo":"MH04KF2187"}',
  )
})

// An item with an unknown key is dropped without an error. `constructor` is among them because
// plain objects inherit that name, so a careless lookup would find it.
test('menus keep the actions that are known', () => {
  const menus = read(VehicleMenuSet, {
    static_bottom_menu: {
      items: [{ key: 'NAVIGATE' }, { key: 'constructor' }, { key: 'RELAY', status: 'OFF' }],
    },
    obd_bottom_menu: {
      items: [
        { key: 'ENGINE', status: 'TURNING_OFF', meta_data: {} },
        { key: 'ALARM', status: 'on' },
        { key: 'SERVICE' },
      ],
    },
  })
  expect(menus.static_bottom_menu?.items.map(({ key }) => key)).toEqual(['navigate', 'relay'])
  expect(menus.top_bottom_menu).toBeNull()
  // The status must match exactly: "on" in lower case counts as "none", just like a missing
  // status. Empty `meta_data` still gets its empty option list.
  expect(menus.obd_bottom_menu?.items).toMatchObject([
    { key: 'engine', status: 'turningOFF', meta_data: { duration_option_list: [] } },
    { key: 'alarm', status: 'none', meta_data: null },
    { key: 'service', status: 'none' },
  ])
  // A missing key, unlike an unknown one, fails the whole read, and the error names the path to
  // it.
  expect(() => read(VehicleMenuSet, { top_bottom_menu: { items: [{}] } })).toThrow(
    'Expected string at "top_bottom_menu.items.0.key"',
  )
})

// Missing texts become '' here rather than null, but `type` stays null.
test('a geofence without details has a small circle', () => {
  expect(read(GeofenceRecord, { centerLocation: [77, 12.5] })).toEqual({
    name: '',
    centerLocation: [77, 12.5],
    radius: 50,
    address: '',
    type: null,
  })
})

// Both sides are read separately, so equality must come from the values and not from a shared
// object. A changed radius alone does not count as a change, while a suggestion makes two
// locations differ even when both carry the same one.
test.each([
  ['the same place', { latLngDTO: { lat: 1 } }, { latLngDTO: { lat: 1 } }, true],
  ['another place', { latLngDTO: { lat: 1 } }, { latLngDTO: { lat: 2 } }, false],
  ['a place for none', { latLngDTO: { lat: 1 } }, {}, false],
  ['another speed', { speed: '1' }, { speed: '2' }, false],
  ['another radius only', { geofenceRadius: 1 }, { geofenceRadius: 2 }, true],
  ['a suggestion', { recommendationDTO: {} }, { recommendationDTO: {} }, false],
])('two locations with %s', (_, a, b, same) => {
  expect(sameCurrentLocation(read(CurrentLocation, a), read(CurrentLocation, b))).toBe(same)
})
