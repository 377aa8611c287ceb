/** The languages that a picker offers, in its order. */
export const QvLocale = {
  hindi: { code: 'hi', name: 'Hindi', shortName: 'Hin', title: 'भाषा चुने', button: 'आगे बढे' },
  gujarati: {
    code: 'gu',
    name: 'Gujarati',
    shortName: 'Guj',
    title: 'ભાષા પસંદ કરો',
    button: 'સબમિટ',
  },
  kannada: {
    code: 'kn',
    name: 'Kannada',
    shortName: 'Kan',
    title: 'ಭಾಷೆಯನ್ನು ಆಯ್ಕೆಮಾಡಿ',
    button: 'ಸಲ್ಲಿಸು',
  },
  marathi: { code: 'mr', name: 'Marathi', shortName: 'Mar', title: 'भाषा निवडा', button: 'सबमिट' },
  bengali: {
    code: 'bn',
    name: 'Bengali',
    shortName: 'Ben',
    title: 'ভাষা নির্বাচন কর',
    button: 'সামনে যাও',
  },
  tamil: {
    code: 'ta',
    name: 'Tamil',
    shortName: 'Tam',
    title: 'மொழியை தேர்ந்தெடுங்கள்',
    button: 'முன்னோக்கி நகர்த்தவும்',
  },
  telugu: {
    code: 'te',
    name: 'Telugu',
    shortName: 'Tel',
    title: 'భాషను ఎంచుకోండి',
    button: 'ముందుకు పదండి',
  },
  english: {
    code: 'en',
    name: 'English',
    shortName: 'Eng',
    title: 'Select language',
    button: 'Submit',
  },
  na: { code: 'na', name: 'NA', shortName: '   ', title: '', button: '' },
} as const
