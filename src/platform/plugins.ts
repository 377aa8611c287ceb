/** Whether the host's web view lets us use one of the phone's plugins. */
export function hasPlugin(name: string): boolean {
  const bridge: { PluginHeaders?: { name: string }[] } | undefined = (window as any).Capacitor
  return bridge?.PluginHeaders?.some(plugin => plugin.name === name) ?? false
}
