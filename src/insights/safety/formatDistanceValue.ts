/**
 * Joins number and unit without a space: 12 gives "12KM", 0 gives "0KM", and null gives "-".
 */
export const formatDistanceValue = (km: number | null) => (km === null ? '-' : `${km}KM`)
