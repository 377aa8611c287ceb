/** South Asia in a few hundred points, each written as longitude and latitude. */
export type Point = [lng: number, lat: number]

/**
 * Runs from the western end of the land border round the southern tip to the eastern end. Both
 * india and mainland take in this same list, so their shores coincide exactly. Each of them goes
 * on from its last point with the part that lies further east, so the order from west to east
 * matters: reversed, the outlines would cross themselves.
 */
const indiaCoast = line(`
  68.2 23.7, 68.7 23.2, 69.2 22.84, 70.0 22.8, 70.5 22.95, 70.3 22.55, 69.6 22.4, 69.0 22.3,
  69.2 21.95, 69.7 21.5, 70.35 20.9, 70.9 20.72, 71.5 20.9, 72.1 21.2, 72.2 21.8, 72.5 22.3,
  72.7 21.9, 72.6 21.3, 72.8 20.7, 72.7 19.9, 72.8 19.0, 72.95 18.2, 73.2 17.2, 73.45 16.1,
  73.8 15.4, 74.1 14.8, 74.5 13.9, 74.8 12.9, 75.3 11.9, 75.8 11.1, 76.2 10.0, 76.55 8.9,
  77.05 8.3, 77.55 8.08, 78.1 8.5, 78.2 8.95, 79.0 9.3, 79.35 9.2, 79.0 9.7, 79.35 10.3,
  79.85 10.3, 79.85 11.2, 79.8 12.0, 80.25 12.9, 80.3 13.5, 80.1 14.2, 80.1 15.2, 80.4 15.8,
  81.0 15.8, 81.35 16.35, 82.3 16.6, 82.4 17.1, 83.3 17.7, 84.1 18.3, 85.0 19.3, 85.8 19.8,
  86.45 20.0, 86.8 20.65, 87.0 21.4, 87.8 21.65, 88.15 21.9, 88.6 21.65, 89.05 21.65
`)

/**
 * Takes up the outline where the coast ends in the east and leads over the north back to the west,
 * close to the first point of the coast. Several state borders end on points of this list, among
 * them 73.9 29.95, 78.45 32.5, 84.1 27.5 and 88.1 24.55. When such a point is moved, the state
 * border has to move with it, or a gap or an overhang shows on the map.
 */
const indiaLandBorder = line(`
  89.05 22.3, 88.9 23.0, 88.65 23.6, 88.75 24.2, 88.1 24.55, 88.4 25.2, 88.95 25.25, 88.2 25.8,
  88.5 26.4, 89.1 26.1, 89.75 26.1, 89.85 25.3, 90.9 25.15, 92.0 25.15, 92.4 24.9, 92.2 24.2,
  91.7 24.1, 91.2 23.7, 91.4 23.1, 91.9 23.4, 92.3 23.6, 92.6 22.0, 93.1 22.1, 93.35 23.1,
  93.4 24.0, 94.2 23.9, 94.7 25.1, 95.1 26.0, 95.2 26.7, 96.2 27.2, 97.1 27.1, 97.35 28.0,
  96.5 28.5, 96.2 29.3, 95.3 29.05, 94.3 29.25, 93.2 28.6, 92.3 27.8, 91.6 27.85, 92.1 26.87,
  90.5 26.8, 89.0 26.8, 88.85 27.3, 88.7 28.05, 88.1 27.9, 88.05 27.4, 88.1 26.45, 86.9 26.45,
  85.8 26.6, 84.9 27.0, 84.1 27.5, 83.3 27.35, 82.7 27.7, 81.9 27.9, 80.6 28.65, 80.05 28.85,
  80.4 29.8, 81.05 30.2, 80.2 30.55, 79.3 31.05, 78.75 31.4, 78.7 31.9, 78.45 32.5, 79.3 32.5,
  79.2 33.2, 79.6 33.8, 80.2 35.5, 79.5 35.95, 78.1 35.7, 76.9 35.7, 76.1 36.0, 75.5 36.75,
  74.6 37.05, 73.8 36.85, 72.6 36.4, 72.9 35.7, 73.7 34.9, 73.4 34.4, 73.6 33.4, 74.0 33.05,
  74.6 32.75, 75.3 32.3, 74.6 31.9, 74.6 31.1, 73.9 30.4, 73.9 29.95, 73.0 29.05, 72.2 28.3,
  71.9 27.95, 70.8 27.7, 70.4 27.95, 69.6 27.2, 69.5 26.75, 70.2 26.55, 70.1 25.8, 70.7 25.7,
  71.1 24.7, 70.6 24.4, 69.7 24.2, 68.8 24.3
`)

/**
 * A polygon ring in GeoJSON has to end on the point it began with, so the first point of the coast
 * is repeated. The two lists join without a point in common: the last of the coast, 89.05 21.65,
 * is followed directly by 89.05 22.3. The ring runs counterclockwise, as GeoJSON asks of an outer
 * ring.
 */
export const india: Point[] = [...indiaCoast, ...indiaLandBorder, indiaCoast[0]!]

/** With the coasts of India's neighbours; its northern and outer edges are cut straight. */
export const mainland: Point[] = [
  ...line(`
    44 48, 44 30, 48.5 30, 50.8 28.8, 51.6 27.8, 54.5 26.6, 56.5 27.1, 57.3 25.7, 61.6 25.2,
    64.6 25.3, 66.5 25.4, 66.8 24.8, 67.5 23.9
  `),
  ...indiaCoast,
  ...line(`
    89.6 21.75, 90.3 21.9, 90.7 22.6, 91.3 22.6, 91.8 22.3, 92.1 21.2, 92.9 20.2, 93.9 19.4,
    94.5 18.0, 94.3 16.1, 95.3 15.75, 96.4 16.5, 97.3 16.9, 97.7 15.4, 98.1 14.0, 98.6 12.2,
    98.7 10.2, 98.3 8.3, 100.3 6.3, 100.7 3.8, 102.2 2.2, 104.2 1.4, 103.4 4.3, 102.2 6.2,
    100.5 7.3, 99.3 9.3, 99.9 11.8, 100.1 13.4, 101.0 12.7, 102.6 12.0, 104.8 10.4, 104.8 8.6,
    106.7 10.4, 109.2 11.9, 109.0 13.8, 107.2 16.8, 105.8 18.9, 108.0 21.5, 112 21.8, 112 48,
    44 48
  `),
]

/**
 * An island needs no shared coast, so this list is a complete ring by itself: its last point, 79.9
 * 9.75, repeats the first. Keep the two equal when the outline is edited, because the map takes
 * the list as a polygon just as it stands.
 */
export const sriLanka = line(`
  79.9 9.75, 80.3 9.8, 81.2 8.6, 81.85 7.4, 81.6 6.5, 80.6 5.95, 80.1 6.15, 79.8 7.2, 79.85 8.2,
  79.9 9.75
`)

/** Rough borders between India's states, one a line. */
export const stateBorders = `
  72.75 20.15, 73.6 20.6, 74.0 21.5, 74.4 22.0, 74.1 22.6, 74.3 23.2, 73.5 24.0, 72.5 24.5, 71.1 24.7
  74.3 23.2, 75.0 24.8, 75.8 24.0, 76.9 24.2, 77.3 25.2, 76.9 25.9, 77.9 26.7, 78.2 26.85
  78.2 26.85, 77.5 27.1, 77.3 27.7, 76.9 27.9, 76.3 28.1, 75.9 28.3, 75.3 29.3, 74.5 29.9, 73.9 29.95
  77.3 27.7, 77.4 28.4, 77.1 29.3, 77.5 30.4
  74.5 29.9, 75.4 29.8, 76.4 30.1, 76.9 30.8, 77.5 30.4, 77.9 31.0, 78.75 31.3
  76.9 30.8, 76.0 31.7, 75.6 32.4, 76.6 33.1, 77.6 32.9, 78.45 32.5
  77.5 30.4, 77.8 29.8, 78.9 29.4, 80.05 28.85
  78.2 26.85, 79.1 26.4, 78.7 25.4, 78.3 24.4, 79.3 25.1, 80.6 25.0, 81.9 25.0, 82.8 24.6, 82.8 23.9
  82.8 24.6, 83.4 24.5, 83.8 25.4, 84.5 25.9, 84.0 26.6, 84.1 27.5
  83.4 24.5, 84.3 24.5, 85.7 24.8, 87.0 24.6, 87.8 25.2, 88.1 24.55
  87.8 25.2, 88.1 26.45
  87.8 25.2, 87.3 24.0, 86.3 23.4, 86.9 22.2, 87.5 21.65
  82.8 23.9, 83.9 23.6, 84.0 22.5, 85.2 22.1, 86.9 22.2
  84.0 22.5, 83.3 21.4, 82.4 20.0, 81.9 18.7, 81.4 17.8
  82.8 23.9, 81.7 23.0, 81.0 21.9, 80.5 21.4, 80.5 20.0, 80.9 19.4, 80.3 18.7
  74.0 21.5, 75.5 21.3, 76.7 21.4, 78.3 21.5, 80.5 21.4
  80.3 18.7, 79.3 19.5, 78.2 19.6, 77.6 18.5, 77.3 17.6
  73.9 15.75, 74.3 15.9, 75.4 16.9, 76.4 17.5, 77.3 17.6, 77.4 16.4
  74.1 14.9, 74.3 15.4, 73.9 15.75
  77.4 16.4, 76.9 15.0, 77.3 14.0, 78.3 13.7, 78.4 12.7
  77.4 16.4, 78.4 16.1, 79.8 16.7, 80.4 17.4, 81.4 17.8, 82.4 18.3, 84.7 19.1
  80.3 18.7, 81.4 17.8
  80.1 13.5, 79.3 13.2, 78.4 12.7, 77.6 12.1, 76.9 11.7
  74.9 12.75, 75.8 12.0, 76.9 11.7, 76.9 10.3, 77.2 9.4, 77.1 8.35
  88.1 26.75, 88.85 27.15
  89.8 26.0, 89.9 26.75
  89.9 25.6, 91.0 25.8, 92.3 25.6, 92.4 24.9
  92.2 24.3, 92.9 24.5, 93.3 25.5, 94.0 26.1, 95.2 26.9, 96.2 27.2
  92.1 26.87, 93.5 27.0, 95.0 27.9, 96.2 27.6
`
  .trim()
  .split('\n')
  .map(line)

/** Cities beside the highways on which the sample trucks drive. */
export const cities = `
  New Delhi 77.21 28.61, Mumbai 72.88 19.08, Kolkata 88.36 22.57, Chandigarh 76.78 30.73,
  Amritsar 74.87 31.63, Ludhiana 75.86 30.9, Srinagar 74.8 34.08, Jammu 74.86 32.73,
  Leh 77.58 34.16, Shimla 77.17 31.1, Dehradun 78.03 30.32, Lucknow 80.95 26.85,
  Gorakhpur 83.37 26.76, Patna 85.14 25.59, Ranchi 85.33 23.34, Siliguri 88.43 26.73,
  Guwahati 91.74 26.14, Shillong 91.88 25.57, Imphal 93.94 24.82, Agartala 91.28 23.83,
  Dibrugarh 94.91 27.47, Jodhpur 73.02 26.24, Bikaner 73.31 28.02, Kota 75.86 25.18,
  Rajkot 70.8 22.3, Bhuj 69.67 23.24, Indore 75.86 22.72, Bhopal 77.41 23.26,
  Jabalpur 79.95 23.18, Raipur 81.63 21.25, Nashik 73.79 19.99, Solapur 75.91 17.66,
  Panaji 73.83 15.49, Hubballi 75.12 15.36, Mangaluru 74.84 12.91, Mysuru 76.64 12.3,
  Coimbatore 76.96 11.02, Kochi 76.27 9.97, Thiruvananthapuram 76.94 8.52, Madurai 78.12 9.93,
  Tiruchirappalli 78.7 10.79, Salem 78.15 11.66
`
  .split(',')
  .map(city => /(.+) (\S+) (\S+)/.exec(city.trim())!)
  .map(([, name, lng, lat]) => ({ name: name!, lng: Number(lng), lat: Number(lat) }))

/** The towns on those highways that a map of the whole country names. */
export const largeTowns = new Set(
  `Jaipur, Ahmedabad, Surat, Pune, Bengaluru, Chennai, Nagpur, Hyderabad, Agra, Kanpur, Varanasi,
  Bhubaneswar, Visakhapatnam, Vijayawada`.split(/,\s+/),
)

/** Further highways, one a line, through the named cities and towns. */
export const furtherHighways = `
  Gurugram, New Delhi, Agra
  New Delhi, Chandigarh, Ludhiana, Amritsar, Jammu, Srinagar, Leh
  Chandigarh, Shimla
  New Delhi, Dehradun
  Kanpur, Lucknow, Gorakhpur, Siliguri, Guwahati, Dibrugarh
  Varanasi, Patna, Siliguri
  Guwahati, Shillong, Agartala
  Ludhiana, Bikaner, Jodhpur, Rajkot, Ahmedabad
  Bhuj, Rajkot
  Chittorgarh, Kota, Jhansi
  Ahmedabad, Indore, Bhopal, Jabalpur, Raipur, Bhubaneswar
  Agra, Indore, Nashik, Thane
  Surat, Nagpur, Raipur, Kharagpur
  Barhi, Ranchi, Raipur
  Thane, Mumbai, Navi Mumbai
  Pune, Solapur, Hyderabad, Vijayawada
  Navi Mumbai, Panaji, Mangaluru, Kochi, Thiruvananthapuram
  Panaji, Hubballi
  Bengaluru, Mysuru, Mangaluru
  Krishnagiri, Salem, Coimbatore, Kochi
  Salem, Madurai, Thiruvananthapuram
  Chennai, Tiruchirappalli, Madurai
  Yelahanka, Bengaluru
  Dankuni, Kolkata, Howrah
  Red Hills, Chennai
`
  .trim()
  .split('\n')
  .map(way => way.trim().split(', '))

/**
 * Turns '68.2 23.7, 68.7 23.2' into [[68.2, 23.7], [68.7, 23.2]]. Line breaks and indentation
 * around a point are trimmed, but its two numbers must be parted by exactly one space, as a second
 * space would add a 0 between them. A comma at the end would add the broken point [0]; the cast to
 * Point hides both from the compiler. It has to stay a function declaration, which is hoisted,
 * because the constants above call it while the module loads.
 */
function line(text: string): Point[] {
  return text.split(',').map(point => point.trim().split(' ').map(Number) as Point)
}
