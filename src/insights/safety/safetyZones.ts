/** How a week's driving is told and coloured. */
type SafetyZone = {
  /** Of title and score. */
  colour: string
  ring: string
  fill: string
  /**
   * Missing when the zone isn't in the map, so whoever shows a week must cope without title and
   * risk.
   */
  told?: { title: string; description: string; risk: string; riskColour: string }
}

/**
 * Shared by YELLOW_ZONE and the fallback, so a colour changed here changes in both.
 */
const yellow = { colour: '#a57e26', ring: '#f7c145', fill: '#fcf3e4' }

const zones = new Map<string | null, SafetyZone>([
  [
    'RED_ZONE',
    {
      colour: '#d9052c',
      ring: '#d9052c',
      fill: '#ffe6eb',
      told: {
        title: 'Dangerous Driving',
        description: 'Your vehicle is at high risk of accidents.',
        risk: 'High Risk',
        riskColour: '#d83d08',
      },
    },
  ],
  [
    'YELLOW_ZONE',
    {
      ...yellow,
      told: {
        title: 'Rash Driving',
        description: 'Your vehicle is at slight risk of accidents.',
        risk: 'Low Risk',
        riskColour: '#a57e26',
      },
    },
  ],
  [
    'GREEN_ZONE',
    {
      colour: '#008800',
      ring: '#008800',
      fill: '#e5f3e5',
      told: {
        title: 'Good Driving',
        description: 'Your vehicle is at no risk of accidents.',
        risk: 'Safe',
        riskColour: '#008800',
      },
    },
  ],
])

/**
 * Null and unknown texts find no entry and get the yellow colours without `told`. The match is
 * exact: 'yellow_zone' in small letters gets the colours but no words.
 */
export const safetyZone = (zone: string | null): SafetyZone => zones.get(zone) ?? yellow
