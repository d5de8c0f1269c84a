import type { Component } from 'vue'
import Home from '~icons/mingcute/home-4-line'
import HomeOn from '~icons/mingcute/home-4-fill'
import Person from '~icons/mingcute/user-3-line'
import PersonOn from '~icons/mingcute/user-3-fill'
import Task from '~icons/mingcute/hand-heart-line'
import TaskOn from '~icons/mingcute/hand-heart-fill'
import Log from '~icons/mingcute/book-2-line'
import LogOn from '~icons/mingcute/book-2-fill'
import Chart from '~icons/mingcute/chart-bar-line'
import ChartOn from '~icons/mingcute/chart-bar-fill'
import Shield from '~icons/mingcute/shield-line'
import ShieldOn from '~icons/mingcute/shield-fill'

/** The pictures of the tab bar, by name. Tiles have theirs beside the homes. */
export const pictures: Record<string, Component> = {
  'tabbaricon/shouye': Home,
  'tabbaricon/shouyeSelected': HomeOn,
  'tabbaricon/gongzuotai': Person,
  'tabbaricon/gongzuotaiSelected': PersonOn,
  'tabbaricon/renwu': Task,
  'tabbaricon/renwuSelected': TaskOn,
  'tabbaricon/message': Log,
  'tabbaricon/messageSelected': LogOn,
  'tabbaricon/tongji': Chart,
  'tabbaricon/tongjiSelected': ChartOn,
  'tabbaricon/fangyi': Shield,
  'tabbaricon/fangyiSelected': ShieldOn,
}
