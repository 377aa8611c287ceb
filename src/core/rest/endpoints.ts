import * as z from 'zod/mini'
import type { ApiEnvelope } from './apiResult'
import { flag, nested, text, whole } from './kinds'

/** One call of a service: what goes out, and how the answer reads. */
export type Endpoint<Answer> = {
  method: 'GET' | 'POST' | 'PUT' | 'DELETE'
  path: string
  answer: z.ZodMiniType<Answer>
} & Sent

type Sent = {
  /** Entries without a value are left out. */
  query?: Record<string, string | number | boolean | null | undefined>
  /** JSON text: see `write`. */
  body?: string
}

const method =
  (method: Endpoint<unknown>['method']) =>
  <Answer>(path: string, answer: z.ZodMiniType<Answer>, sent?: Sent): Endpoint<Answer> => ({
    method,
    path,
    answer,
    ...sent,
  })

export const get = method('GET')
export const post = method('POST')
export const put = method('PUT')
export const del = method('DELETE')

/** Encodes what is put into a path. */
export const path = (parts: TemplateStringsArray, ...values: (string | number)[]) =>
  String.raw({ raw: parts }, ...values.map(encodeURIComponent))

/** The common frame of an answer. */
export const envelope = <Data>(data: z.ZodMiniType<Data>): z.ZodMiniType<ApiEnvelope<Data>> =>
  z.pipe(
    z.object({
      message: text,
      errorCode: text,
      success: flag,
      serverTime: whole,
      data: nested(data),
    }),
    z.transform(({ message, success, data }) => ({ message, success, data: data as Data | null })),
  )

/** Records in an array. Anything else that is not null counts as none. */
export const listData = <Item>(item: z.ZodMiniType<Item>) =>
  z.pipe(
    z.transform((data: unknown) => (Array.isArray(data) ? data : [])),
    z.array(item),
  )
