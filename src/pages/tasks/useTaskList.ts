import { computed, ref } from 'vue'
import type { ListPage, Paging } from '@/api/records'
import { volunteersServiceTaskcenter, type TaskRecord } from '@/api/taskcenter'
import { useFailure } from '@/composables/useFailure'
import { usePagedList } from '@/composables/usePagedList'
import { State } from '@/domain/task/rules'
import { useEvent } from '@/platform/events'
import { usePage } from '@/platform/page'
import { isSameCode } from '@/units/options'
import { categories, type CategoryName } from './categories'

const FAILED = '获取失败,请重试!'
const EVERY_STATE = 0

/** The staff's tasks of one category and state, kept up with what the staff does to them. */
export function useTaskList() {
  const { scrollTo } = usePage()
  const fail = useFailure()

  const tab = ref<CategoryName>('任务分配')
  const state = ref(EVERY_STATE)
  const category = computed(() => categories[tab.value])
  const tasks = usePagedList(askPage, { size: 15, failed: FAILED })

  async function askPage(paging: Paging) {
    const { ask, hasVolunteerTasks } = category.value
    const page = await ask({ ...paging, TaskStatus: state.value })
    return hasVolunteerTasks && page.data.length ? withOperationStatus(page) : page
  }

  /** Whether a task can be rated is told by a call of its own. When that fails, the tasks are shown all the same. */
  async function withOperationStatus(page: ListPage<TaskRecord>) {
    try {
      const statuses = await volunteersServiceTaskcenter(`?${new URLSearchParams(page.data.map(({ id }) => ['ids', String(id)]))}`)
      return { ...page, data: page.data.map(task => ({ ...task, ...statuses.find(({ id }) => isSameCode(id, task.id)) })) }
    } catch (failure) {
      fail(failure, FAILED)
      return page
    }
  }

  function startAtTop() {
    scrollTo(0)
    void tasks.reload()
  }

  function startCategory(name: CategoryName) {
    tab.value = name
    state.value = EVERY_STATE
    startAtTop()
  }

  useEvent('refresh-glyrw', ({ isPublished }) => {
    if (!isPublished) return void tasks.renew() // what was closed or rated must not be offered again
    const holdsNewTask = category.value.hasVolunteerTasks && [EVERY_STATE, State.open].includes(state.value)
    // who doesn't find the new task publishes it again
    if (holdsNewTask) startAtTop()
    else startCategory('志愿者任务')
  })

  return { tab, state, category, tasks, startCategory }
}
