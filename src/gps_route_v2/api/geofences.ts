import * as z from 'zod/mini'
import { list, orElse, real, text, whole } from '../../core/rest/kinds'

export const GeofenceRecord = z.object({
  name: orElse(z.string(), ''),
  /** Longitude first. */
  centerLocation: list(z.number()),
  /** Metres. */
  radius: orElse(z.int(), 50),
  address: orElse(z.string(), ''),
  type: text,
})
export type GeofenceRecord = z.infer<typeof GeofenceRecord>

export const GeofencePage = z.object({ geofences: list(GeofenceRecord), totalCount: whole })
export type GeofencePage = z.infer<typeof GeofencePage>

/** A place where the owner's trucks often stop. */
export const GeofenceRecommendation = z.object({
  latitude: real,
  longitude: real,
  stoppage_name: text,
  address: text,
  id: whole,
})
export type GeofenceRecommendation = z.infer<typeof GeofenceRecommendation>

export const GeofenceRequest = z.object({
  lat: z.number(),
  long: z.number(),
  name: text,
  /** Metres. */
  radius: z.int(),
  /** The name before an edit: geofences are told apart by name. */
  prevName: text,
  address: text,
  /** The suggested stoppage that the geofence was started from. */
  id: whole,
  geofenceName: text,
  /** The owner's own words for a place of type "Other". */
  subType: text,
  type: text,
})
export type GeofenceRequest = z.input<typeof GeofenceRequest>

export const EmptyResult = z.object({})
export type EmptyResult = z.infer<typeof EmptyResult>

/** Codes of a location type with their labels; usually one. */
export const GeofenceLocationTypes = z.record(z.string(), z.pipe(z.unknown(), z.transform(String)))
export type GeofenceLocationTypes = z.infer<typeof GeofenceLocationTypes>
