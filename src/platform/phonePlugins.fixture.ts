type Methods = Record<string, (options: any) => unknown>

/**
 * Plays the phone's plugins to a test. What a plugin can do is settled when the code that uses it
 * is loaded, so that is imported afterwards. Later calls change what the plugins answer.
 */
export function plugIn(plugins: Record<string, Methods>): void {
  const headers = Object.entries(plugins).map(([name, methods]) => ({
    name,
    methods: Object.keys(methods).map(method => ({ name: method, rtype: 'promise' })),
  }))
  Object.assign(((window as any).Capacitor ??= {}), {
    PluginHeaders: headers,
    nativePromise: async (plugin: string, method: string, options: unknown) =>
      plugins[plugin]![method]!(options),
  })
}
