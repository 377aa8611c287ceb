import * as z from 'zod/mini'
import { flag, list, nested, real, text, whole } from '../../core/rest/kinds'

export const ItineraryGeofence = z.object({
  name: text,
  type: text,
  /** The centre, longitude first. */
  location: list(z.number()),
  /** Metres. */
  radius: whole,
  detailAddress: text,
  operatorId: whole,
})
export type ItineraryGeofence = z.infer<typeof ItineraryGeofence>

/** A stoppage, or a drive from one place to another. Times are epoch seconds. */
export const ItineraryEntry = z.object({
  /** Metres. */
  totalDistance: real,
  /** Seconds. */
  totalTime: whole,
  fromLat: real,
  fromLng: real,
  fromLocName: text,
  fromTime: whole,
  geoFenceResponse: nested(ItineraryGeofence),
  fromDisplayTime: text,
  toLat: real,
  toLng: real,
  toLocName: text,
  toTime: whole,
  toDisplayTime: text,
  /** "STOPPAGE", "DRIVING", "RUNNING" or "NO_INFO". */
  mode: text,
  insideGeofence: flag,
})
export type ItineraryEntry = z.infer<typeof ItineraryEntry>

/** The totals of a time span. Its duration texts read like "3 hrs : 20 min". */
export const ItinerarySummary = z.object({
  itineraries: nested(z.array(ItineraryEntry)),
  fromTime: whole,
  toTime: whole,
  totalDistance: real,
  stoppageTime: text,
  runningTime: text,
  noInfoTime: text,
  totalRunningDistanceKM: real,
  totalNoInfoDistanceKM: real,
  totalStoppageDistanceKM: real,
  avgSpeedKMH: real,
  totalStoppage: whole,
})
export type ItinerarySummary = z.infer<typeof ItinerarySummary>

/** Epoch seconds. */
export type ItineraryQuery = {
  vehicleId: number | null
  fromTime: number
  toTime: number
  showGeofenceData?: boolean
}
