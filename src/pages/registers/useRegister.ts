import { reactive } from 'vue'
import type { ListPage, LowerPaging } from '@/api/records'
import { usePagedList } from '@/composables/usePagedList'
import { useSubmit } from '@/composables/useSubmit'
import { ask } from '@/platform/dialog'
import { usePage } from '@/platform/page'
import type { Option } from '@/units/options'

/** How the lists of the registers end. They show a failure in their own place, and say nothing more of it. */
export const registerPaging = { endBy: 'count', endText: '没有更多了！', endIcon: 'none', endDuration: 1500, failed: '' } as const

/** What is said before a row is changed, and afterwards. */
interface Wording {
  question: string
  /** The change can't be undone. */
  isBad?: boolean
  done: string
  failed: string
}

/** A register that is searched by one of its `fields` at a time; `RegisterList` draws it. */
export function useRegister<Row>(
  askFor: (query: LowerPaging) => Promise<ListPage<Row>>,
  fields: [Option<string>, ...Option<string>[]],
) {
  const search = reactive({ fields, field: fields[0], text: '' })
  let wanted = {} // typing alone changes nothing for the next pages
  const list = usePagedList(({ Page, PageSize }) => askFor({ page: Page, pageSize: PageSize, ...wanted }), registerPaging)

  function find() {
    wanted = { [search.field.value]: search.text }
    void list.reload()
  }

  function startWith(field: Option<string>) {
    Object.assign(search, { field, text: '' })
    wanted = {}
    void list.reload()
  }
  const startAnew = () => startWith(fields[0])

  const page = usePage()
  page.onPullDown(startAnew)
  page.onReachBottom(list.next)

  const { submit } = useSubmit()

  /** Asks first. After a failure all stays as it was, so that it can be tried again. */
  async function change(send: () => Promise<unknown>, { question, isBad, done, failed }: Wording) {
    if (await ask({ text: question, isBad })) await submit(send, { busy: '提交中', done, failed, changed: startAnew })
  }

  return { list, search, find, startWith, startAnew, change }
}

export type Register<Row> = ReturnType<typeof useRegister<Row>>
