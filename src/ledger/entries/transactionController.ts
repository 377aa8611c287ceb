import { mayHaveArrived, RestError } from '../../core/rest/apiResult'
import { follow } from '../../core/rest/changes'
import { StateHolder } from '../../toolkit/stateHolder'
import {
  CreateTransactionApi,
  type TransactionCreateRequest,
  type TransactionRecord,
  type TransactionUpdateRequest,
  UpdateTransactionApi,
} from '../api/entries'

type TransactionEvent =
  | { kind: 'ValidateTransaction' | 'CreateTransaction'; request: TransactionCreateRequest }
  | { kind: 'UpdateTransaction'; request: TransactionUpdateRequest }

export type TransactionState =
  | {
      kind: 'TransactionInitial' | 'TransactionLoading' | 'TransactionValid' | 'TransactionUpdated'
    }
  | { kind: 'TransactionInvalid'; message: string }
  | { kind: 'TransactionCreated'; record: TransactionRecord }
  | { kind: 'TransactionCreateFailed' | 'TransactionUpdateFailed'; error: unknown }

/** The khata must not have an entry twice: such a form sends nothing more, whatever the owner changes. */
export const mayBeInKhata = (state: TransactionState): boolean =>
  state.kind === 'TransactionCreateFailed' && mayHaveArrived(state.error)

/** Checks an entry form, and saves it once: only what was found valid goes out. */
export class TransactionController extends StateHolder<TransactionEvent, TransactionState> {
  constructor() {
    super({ kind: 'TransactionInitial' })
  }

  protected async onEvent(event: TransactionEvent) {
    if (this.state.kind === 'TransactionLoading' || mayBeInKhata(this.state)) return
    if (event.kind === 'ValidateTransaction') {
      const message = missingIn(event.request)
      this.emit(message ? { kind: 'TransactionInvalid', message } : { kind: 'TransactionValid' })
      return
    }
    if (this.state.kind !== 'TransactionValid') return
    this.emit({ kind: 'TransactionLoading' })
    const isLatest = this.newRequest()
    // The owner may have corrected it since.
    const tell = (state: TransactionState) => isLatest() && this.emit(state)
    if (event.kind === 'UpdateTransaction')
      await follow(
        UpdateTransactionApi.updateTransaction(event.request).then(saved),
        () => tell({ kind: 'TransactionUpdated' }),
        error => tell({ kind: 'TransactionUpdateFailed', error }),
      )
    else
      await follow(
        CreateTransactionApi.createTransaction(event.request).then(saved),
        record => tell({ kind: 'TransactionCreated', record }),
        error => tell({ kind: 'TransactionCreateFailed', error }),
      )
  }
}

function saved(record: TransactionRecord): TransactionRecord {
  if (record.id === null) throw new RestError('status', 'The answer names no entry')
  return record
}

function missingIn({ amount, category, type, trip }: TransactionCreateRequest): string | undefined {
  if (amount === '' || amount === '0') return 'Please enter amount'
  if (category === null) return 'Please select a category'
  if (category === 'Expense' && type === null) return 'Please select an expense type'
  if (category === 'Income' && !(trip?.source && trip.destination))
    return 'Please select source & destination both'
}
