import { settings } from '../../core/settings'

/** As it is shown: "90000 12345". */
export const supportNumber = settings.supportNumber.replace(/^(\d{5})(\d{5})$/, '$1 $2')
