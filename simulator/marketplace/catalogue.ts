/** What trucks there are. */

export interface Brand {
  /**
   * The ids of the brand's models are built from this number, so changing it changes them as well.
   */
  id: number
  name: string
  models: Model[]
}

export interface Model {
  /**
   * Brand id times 100 plus the model's place in its brand, counted from 0: "Chota 7", the third
   * of brand 1, gets 102.
   */
  id: number
  name: string
  /** Models that buyers look for as one. */
  group: string
  /** Kilograms. */
  gvw: number
  axle: number
  /**
   * Has to equal a `key` of `bodyTypes`. The type is a plain string, so a misspelt value compiles
   * but is missing from the counts by body.
   */
  body: string
  /** Feet. */
  length: number
  /** Rupees, when new. */
  price: number
}

/**
 * Values are taken by position, so the neighbouring numbers can be swapped without a type error.
 * Id and price are not given here but computed in `brands`.
 */
type ModelRow = [name: string, group: string, gvw: number, axle: number, body: string, ft: number]

/**
 * The order of models within a brand matters, because their ids come from it: a row put in the
 * middle renumbers those after it, while one added at the end leaves them alone. Brand ids may
 * have gaps. A brand has room for 100 models before its ids run into those of the next number.
 */
const rows: [id: number, name: string, models: ModelRow[]][] = [
  [
    1,
    'Airavat',
    [
      ['LP 1109', 'airavat_1109', 11250, 2, 'TRUCK', 17],
      ['LP 1618', 'airavat_1618', 16200, 2, 'TRUCK', 22],
      ['Chota 7', 'airavat_chota', 1600, 2, 'MINI_TRUCK', 8],
      ['SFC 407', 'airavat_407', 5300, 2, 'PICKUP', 10],
      ['Signa 4225', 'airavat_4225', 42000, 5, 'TRAILER', 32],
    ],
  ],
  [
    2,
    'Sarathi',
    [
      ['Ecom 1115', 'sarathi_1115', 11280, 2, 'CONTAINER', 20],
      ['Ecom 1415', 'sarathi_1415', 14250, 2, 'CONTAINER', 24],
      ['Bada Dost', 'sarathi_dost', 3490, 2, 'PICKUP', 9],
      ['U 2820', 'sarathi_2820', 28000, 3, 'TIPPER', 18],
    ],
  ],
  [
    3,
    'Himgiri',
    [
      ['Pro 2059', 'himgiri_2059', 7200, 2, 'TRUCK', 14],
      ['Pro 2110', 'himgiri_2110', 12000, 2, 'TRUCK', 19],
      ['Pro 6028', 'himgiri_6028', 28000, 3, 'TANKER', 24],
    ],
  ],
  [
    4,
    'Vayu',
    [
      ['Load & Go', 'vayu_load&go', 2500, 2, 'PICKUP', 9],
      ['Jeeto', 'vayu_jeeto', 1500, 2, 'MINI_TRUCK', 7],
      ['Furio 7', 'vayu_furio', 6950, 2, 'CONTAINER', 14],
    ],
  ],
  [
    5,
    'Garuda',
    [
      ['1617 R', 'garuda_1617', 16000, 2, 'TRUCK', 22],
      ['2823 C', 'garuda_2823', 28000, 3, 'TIPPER', 16],
      ['5428 TS', 'garuda_5428', 54000, 5, 'TRAILER', 40],
    ],
  ],
  [
    6,
    'Nandi',
    [
      ['Samrat', 'nandi_samrat', 9600, 2, 'TRUCK', 17],
      ['Sartaj', 'nandi_sartaj', 5200, 2, 'VAN', 12],
    ],
  ],
  [8, 'Meghdoot', [['Carry', 'meghdoot_carry', 1600, 2, 'MINI_TRUCK', 7]]],
  [9, 'Kesari', [['Traveller V', 'kesari_traveller', 3800, 2, 'VAN', 11]]],
  [11, 'Vindhya', [['T 3118', 'vindhya_3118', 31000, 4, 'TRUCK', 28]]],
  [14, 'Kaveri', [['K 1212', 'kaveri_1212', 12990, 2, 'TANKER', 17]]],
  [17, 'Aravali', [['Hauler 40', 'aravali_40', 40200, 5, 'TRAILER', 32]]],
  [23, 'Doab', [['Crane D9', 'doab_d9', 18500, 3, 'OTHER', 19]]],
]

/**
 * Built once, when the module loads; `brandOf` and the filters compare these very objects by
 * identity. The price rises with the weight: "LP 1109" at 11,250 kg costs 350,000 + 877,500 =
 * 1,227,500.
 */
export const brands: Brand[] = rows.map(([id, name, models]) => ({
  id,
  name,
  models: models.map(([name, group, gvw, axle, body, length], i) => ({
    id: id * 100 + i,
    name,
    group,
    gvw,
    axle,
    body,
    length,
    price: 350_000 + Math.round(gvw * 78),
  })),
}))

/**
 * `key` is matched against `Model.body`, and the order here is the order in which the body filter
 * lists its choices.
 */
export const bodyTypes = [
  { key: 'TRUCK', text: 'ट्रक' },
  { key: 'TIPPER', text: 'टिपर' },
  { key: 'PICKUP', text: 'पिकअप' },
  { key: 'VAN', text: 'वैन' },
  { key: 'CONTAINER', text: 'कंटेनर' },
  { key: 'TRAILER', text: 'ट्रेलर' },
  { key: 'MINI_TRUCK', text: 'मिनी ट्रक' },
  { key: 'TANKER', text: 'टैंकर' },
  { key: 'OTHER', text: 'अन्य' },
]

export const fuels = [
  { key: 'DIESEL', text: 'डीज़ल' },
  { key: 'CNG', text: 'CNG' },
  { key: 'PETROL', text: 'पेट्रोल' },
]

/** Feet. A truck of any other length counts as "-1". */
export const lengths = [7, 8, 9, 10, 12, 14, 17, 19, 20, 22, 24, 32]

/**
 * `GVW_F` counts both bounds as inside the class. The last `max` lies just above the heaviest
 * model, 54,000 kg; a model beyond 55,000 would fall into no class.
 */
export const weightClasses = [
  { text: '6,000 Kg से कम', min: 0, max: 6000 },
  { text: '6,000 - 10,000 Kg', min: 6001, max: 10000 },
  { text: '10,000 - 14,000 Kg', min: 10000, max: 14000 },
  { text: '14,000 - 16,000 Kg', min: 14000, max: 16000 },
  { text: '16,000 Kg से ज़्यादा', min: 16000, max: 55000 },
]

/** Where trucks stand, with the towns that count to each city. */
export const cities = [
  {
    name: 'Delhi - NCR',
    state: 'Delhi',
    towns: ['Gurugram', 'Delhi', 'Noida', 'Faridabad', 'Ghaziabad'],
    rto: 'DL',
  },
  { name: 'Jaipur', state: 'Rajasthan', towns: ['Jaipur'], rto: 'RJ' },
  { name: 'Mumbai', state: 'Maharashtra', towns: ['Mumbai', 'Bhiwandi'], rto: 'MH' },
  { name: 'Pune', state: 'Maharashtra', towns: ['Pune'], rto: 'MH' },
  { name: 'Ahmedabad', state: 'Gujarat', towns: ['Ahmedabad'], rto: 'GJ' },
  { name: 'Daman & Diu', state: 'Daman & Diu', towns: ['Daman'], rto: 'DD' },
  { name: 'Indore', state: 'Madhya Pradesh', towns: ['Indore'], rto: 'MP' },
  { name: 'Hyderabad', state: 'Telangana', towns: ['Hyderabad'], rto: 'TS' },
  { name: 'Kolkata', state: 'West Bengal', towns: ['Kolkata', 'Howrah'], rto: 'WB' },
  { name: 'Ludhiana', state: 'Punjab', towns: ['Ludhiana'], rto: 'PB' },
]

/**
 * Looks for the same object, not for an equal one. A copied model finds no brand, and the `!`
 * hides that from the type checker.
 */
export const brandOf = (model: Model) => brands.find(({ models }) => models.includes(model))!
