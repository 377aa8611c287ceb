/** A Bluetooth device's address: the services write it plain, phones in pairs. */
export const MacAddress = {
  withColons: (address: string) => address.match(/..?/g)?.join(':') ?? '',
  withoutColons: (address: string) => address.replaceAll(':', ''),
}
