import { loads } from '../toolkit/requestHolder'
import { fetchAwarenessRedirection } from './api/pagesService'

/** Asks where the button of a story leads. */
export class AwarenessRedirectionController extends loads(
  'AwarenessRedirection',
  fetchAwarenessRedirection,
) {}
