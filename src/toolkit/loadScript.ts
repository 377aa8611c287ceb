/**
 * What `import()` becomes in a build. Web views up to version 153 never ask again for a module that once
 * failed to come. So its files come first, and the next try asks anew for those that are missing.
 */
export async function loadScript<Script>(
  run: () => Promise<Script>,
  files: string[] = [],
  importer?: string,
): Promise<Script> {
  await Promise.all(files.map(file => fetchOnce(new URL(file, importer).href)))
  return run()
}

/** Files that are there or on their way. The page itself brings the first ones. */
const fetched = new Map<string, Promise<void> | undefined>(
  [...document.querySelectorAll<HTMLScriptElement & HTMLLinkElement>('script, link')].map(
    ({ src, href }) => [src || href, undefined],
  ),
)

function fetchOnce(address: string): Promise<void> | undefined {
  if (!fetched.has(address)) {
    const coming = fetchFile(address)
    fetched.set(address, coming)
    coming.catch(() => fetched.delete(address))
  }
  return fetched.get(address)
}

function fetchFile(address: string): Promise<void> {
  const isStyle = address.endsWith('.css')
  const link = document.createElement('link')
  const kind = isStyle ? { rel: 'stylesheet' } : { rel: 'preload', as: 'script' }
  Object.assign(link, kind, { crossOrigin: '', href: address })
  return new Promise((resolve, reject) => {
    link.onload = () => resolve()
    link.onerror = () => {
      link.remove()
      if (!isStyle) takeFailure(address)
      reject(new TypeError(`Failed to fetch ${address}`))
    }
    document.head.append(link)
  })
}

/**
 * The browser gives a failed preload to the next script with its address. An idle one takes it here, so
 * that the next try asks anew.
 */
function takeFailure(address: string) {
  const script = document.createElement('script')
  Object.assign(script, { crossOrigin: '', src: address })
  document.head.append(script)
  script.remove()
}
