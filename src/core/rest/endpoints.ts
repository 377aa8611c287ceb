import * as z from 'zod/mini'
import { type ApiEnvelope, accepted, isRefusal } from './apiResult'
import { flag, nested, text, whole } from './kinds'

/** One call of a service: what goes out, and how the answer reads. */
export type Endpoint<Answer> = {
  method: 'GET' | 'POST' | 'PUT' | 'DELETE'
  /** Below the module's address, or a whole address of its own. */
  path: string
  /** `z.string()` takes the answer's text as it came; everything else reads JSON. */
  answer: z.ZodMiniType<Answer>
} & Details

type Details = {
  /** Entries without a value are left out. */
  query?: Record<string, string | number | boolean | null | undefined>
  /** JSON text (see `write`), or a form with files. */
  body?: string | FormData
  /** They replace those of the owner's connection. */
  headers?: Record<string, string>
  /** The statuses that count as done. */
  accepts?: readonly number[]
  /** When the call is given up. Without it a question is after 30 seconds, and a change after two minutes. */
  patienceMs?: number
  /** Sending it twice does no harm. That holds for each GET that doesn't say otherwise. */
  isRepeatable?: boolean
  /** Who has the answer needs no other right: no log shows it. */
  hasSecretAnswer?: true
}

/** `patienceMs` of a report that nobody waits for: it must not hold a connection that others need. */
export const UNAWAITED_MS = 30_000

const method =
  (method: Endpoint<unknown>['method']) =>
  <Answer>(path: string, answer: z.ZodMiniType<Answer>, details?: Details): Endpoint<Answer> => ({
    method,
    path,
    answer,
    ...details,
  })

export const get = method('GET')
export const post = method('POST')
export const put = method('PUT')
export const del = method('DELETE')

/** Encodes what is put into a path. */
export const path = (parts: TemplateStringsArray, ...values: (string | number)[]) =>
  String.raw({ raw: parts }, ...values.map(encodeURIComponent))

/** The common frame of an answer. What comes with a refusal may be of any kind, and then counts as none. */
export const envelope = <Data>(data: z.ZodMiniType<Data>): z.ZodMiniType<ApiEnvelope<Data>> =>
  z.pipe(
    z.transform((answer: unknown) => {
      if (!isRefusal(answer)) return answer
      const fits = z.safeParse(data, answer.data).success
      return { ...answer, success: false, data: fits ? answer.data : null }
    }),
    z.pipe(
      z.object({
        message: text,
        errorCode: text,
        success: flag,
        serverTime: whole,
        data: nested(data),
      }),
      z.transform(({ message, success, data }) => ({
        message,
        success,
        data: data as Data | null,
      })),
    ),
  )

/** An answer that is its record. Only a refusal comes in the common frame. */
export const bare = <Answer>(record: z.ZodMiniType<Answer>): z.ZodMiniType<Answer> =>
  z.pipe(z.transform(accepted<unknown>), record)

/** Records in an array. Anything else that is not null counts as none. */
export const listData = <Item>(item: z.ZodMiniType<Item>) =>
  z.pipe(
    z.transform((data: unknown) => (Array.isArray(data) ? data : [])),
    z.array(item),
  )

export const chooseResponseType = ({ answer }: Endpoint<unknown>): 'text' | 'json' =>
  (answer as unknown as z.core.$ZodTypes)._zod.def.type === 'string' ? 'text' : 'json'
