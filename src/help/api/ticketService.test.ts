import { expect, test, vi } from 'vitest'
import {
  FetchTicketListUseCase,
  registerTicketServices,
  SubmitTicketFeedbackUseCase,
} from './ticketService'

test('lists tickets and takes feedback on them', async () => {
  const ticket = { tId: '70/2', am: { at: 'call_to', ad: { mobile_number: '9000010000' } } }
  let data: object = { list: [ticket] }
  const service = vi.fn(async (_: Request) => Response.json({ success: true, data }))
  vi.stubGlobal('fetch', service)
  registerTicketServices({ baseUrl: 'https://fleet.example', headers: {} })

  const query = { pageNo: 1, service: 'GPS', searchText: '' } as const
  expect(await FetchTicketListUseCase.call(query)).toMatchObject({
    data: { data: { list: [{ ...ticket, am: { ad: { entityId: [] } }, reviewTxt: null }] } },
  })
  data = { feedbackTxt: 'Thank you' }
  const feedback = { tId: '70/2', request: 'No' } as const
  expect(await SubmitTicketFeedbackUseCase.call(feedback)).toMatchObject({ data: { data } })
  data = {}
  await expect(SubmitTicketFeedbackUseCase.call(feedback)).rejects.toThrow('data.feedbackTxt')

  expect(service.mock.calls.slice(0, 2).map(([{ method, url }]) => `${method} ${url}`)).toEqual([
    'GET https://fleet.example/escalations/v4?pageNo=1&size=10&service=GPS&searchText=',
    'PUT https://fleet.example/escalations/feedback/70%2F2?review=No',
  ])
})
