import type { Phone } from '.'

/** The methods of one of the phone's plugins, as they behave on Android. */
export type Plugin = Record<string, (phone: Phone, options: any) => unknown>

export class PluginError extends Error {
  constructor(
    message: string,
    readonly code?: string,
  ) {
    super(message)
  }
}

/** A call that the phone never answers. */
export const unanswered = new Promise<never>(() => {})
