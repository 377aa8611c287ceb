import { staticContentOf } from '../core/staticContent'

const contentOf = staticContentOf('buysell')

/** The address of a picture on the static-content host. */
export const marketContent = (name: string) => contentOf(`img/${name}`)
