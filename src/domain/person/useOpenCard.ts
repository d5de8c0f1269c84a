import { nextTick, ref, type Ref } from 'vue'

/** Of a household's `MemberCard`s, the children of `cards`, one is open: the first, unless another was tapped. */
export function useOpenCard(cards: Readonly<Ref<HTMLElement | null>>) {
  /** Its position. */
  const opened = ref(0)

  async function showOpened() {
    await nextTick()
    cards.value?.children[opened.value]?.scrollIntoView()
  }

  function toggle(position: number) {
    const wasOpen = position === opened.value
    opened.value = wasOpen ? 0 : position
    if (!wasOpen) void showOpened()
  }

  return { opened, toggle, showOpened }
}
