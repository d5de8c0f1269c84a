import { reactive } from 'vue'

interface TabItem {
  path: string
  /** An item without a text is not offered. */
  text: string
  /** A picture's name, see `components/shell/pictures`; that of the current item ends in "Selected". */
  icon: string
  badge: string
}

const item = (path: string, text = '', icon = ''): TabItem => ({ path, text, icon, badge: '' })

/** The bar under the three tab pages. Its items are named by their position. */
export const tabBar = reactive({
  items: [
    item('/pages/index/homeLayout', '首页', 'tabbaricon/shouye'),
    item('/pages/index/twoLayout'), // gets its text and icon from the user's role
    item('/pages/index/workbench', '工作台', 'tabbaricon/gongzuotai'),
  ],

  setItem(index: number, { text, icon }: Pick<TabItem, 'text' | 'icon'>) {
    Object.assign(tabBar.items[index]!, { text, icon })
  },
  /** An empty text removes the badge. */
  setBadge(index: number, text: string) {
    tabBar.items[index]!.badge = text
  },
})
