/*
 * Gives a module whose first page says that this part is not built and offers a button that closes
 * it. `unbuiltModule` is async, so its caller gets a promise of the view.
 */
import { ModulePages } from '../toolkit/ModulePages'
import { usePage } from '../toolkit/navigator'

/** Stands in for a module that this version does not have yet. */
export async function unbuiltModule() {
  return <ModulePages first={{ view: <UnbuiltPage /> }} />
}

export function UnbuiltPage() {
  const page = usePage()
  return (
    <main className="absolute inset-0 flex flex-col items-center justify-center gap-16 bg-white p-24 text-center">
      <p className="medium-16">This part of the app is not built yet.</p>
      <button
        type="button"
        className="medium-16 min-h-48 px-24 text-brand"
        onClick={() => page.close()}
      >
        Go back
      </button>
    </main>
  )
}
