import * as z from 'zod/mini'
import { dataOf } from '../../core/rest/apiResult'
import { envelope, get, post, UNAWAITED_MS } from '../../core/rest/endpoints'
import { nested, text, untyped, whole, write } from '../../core/rest/kinds'
import { RestClient, type RestConnection, repositoryOf } from '../../core/rest/restClient'
import { CallFailure } from '../../toolkit/requestHolder'

/** What the host is to do for the owner who follows a story. */
export const AwarenessRedirection = z.object({
  at: text,
  ad: nested(
    z.object({
      vehicleData: nested(z.object({ vId: whole, vNumber: text })),
      hardwareType: text,
    }),
  ),
})

const StoryActivity = z.object({ activity: text })

const PagesApiClient = {
  fetchAwarenessRedirection: (name: string) =>
    get('/palvex/pages/awareness-redirection', envelope(AwarenessRedirection), {
      query: { name },
    }),
  updateStory: (activity: string) =>
    post('rest/palvex/pages/update-story', envelope(untyped), {
      body: write(StoryActivity, { activity }),
      patienceMs: UNAWAITED_MS,
    }),
}

const client = new RestClient()
export const registerBannerServices = (connection: RestConnection) => client.connect(connection)
const StoryPagesRepository = repositoryOf(client, PagesApiClient)

/** Fails where the service names nothing that the host could do. */
export async function fetchAwarenessRedirection(name: string, signal: AbortSignal) {
  const redirection = dataOf(await StoryPagesRepository.fetchAwarenessRedirection(name, { signal }))
  if (!redirection?.at) throw new CallFailure('The story leads nowhere')
  return redirection
}

/** Nothing waits for it, and a report that is lost stays lost. */
export function reportStoryClosed(): void {
  StoryPagesRepository.updateStory('CLOSED').catch(() => {})
}
