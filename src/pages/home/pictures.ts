/*
 * Maps the names of tile pictures to an icon component and a colour. The names look like paths but
 * are only keys here: what is drawn comes from the icon imports, which are resolved when the app
 * is built. A new picture therefore needs its own import, unless it shares an icon, as
 * 'check/object' and 'shouye/dangweishuji/dangyuanzhijia' share `Group` in blue and red.
 */
import type { Component } from 'vue'
import Alert from '~icons/mingcute/alert-fill'
import Announcement from '~icons/mingcute/announcement-fill'
import Book from '~icons/mingcute/book-2-fill'
import Box from '~icons/mingcute/box-3-fill'
import Briefcase from '~icons/mingcute/briefcase-fill'
import Camera from '~icons/mingcute/camera-2-fill'
import Chart from '~icons/mingcute/chart-bar-fill'
import Clipboard from '~icons/mingcute/clipboard-fill'
import Comment from '~icons/mingcute/comment-2-fill'
import Edit from '~icons/mingcute/edit-2-fill'
import Flag from '~icons/mingcute/flag-2-fill'
import Government from '~icons/mingcute/government-fill'
import Group from '~icons/mingcute/group-3-fill'
import Heart from '~icons/mingcute/heart-hand-fill'
import Home from '~icons/mingcute/home-4-fill'
import IdCard from '~icons/mingcute/idcard-fill'
import Key from '~icons/mingcute/key-2-fill'
import Medal from '~icons/mingcute/medal-fill'
import More from '~icons/mingcute/classify-2-fill'
import News from '~icons/mingcute/news-fill'
import Notebook from '~icons/mingcute/notebook-fill'
import Person from '~icons/mingcute/user-heart-fill'
import QrCode from '~icons/mingcute/qrcode-fill'
import Send from '~icons/mingcute/send-plane-fill'
import Star from '~icons/mingcute/star-fill'

/**
 * The colours that an entry may name. `satisfies` checks each entry against this list, so a
 * misspelt colour fails the type check.
 */
type Colour = 'blue' | 'orange' | 'green' | 'indigo' | 'red' | 'purple' | 'grey'

/** The pictures of the tiles, by name. */
export const pictures = {
  'check/News': [News, 'blue'],
  'check/Party': [Book, 'orange'],
  'check/Party2': [Flag, 'red'],
  'check/Summary': [Comment, 'indigo'],
  'check/Integral': [Medal, 'orange'],
  'check/Todo': [Clipboard, 'green'],
  'check/appraise': [Star, 'purple'],
  'check/authorization': [Key, 'green'],
  'check/edit': [Edit, 'indigo'],
  'check/focus': [Person, 'purple'],
  'check/grid': [Home, 'blue'],
  'check/households': [IdCard, 'blue'],
  'check/log': [Notebook, 'orange'],
  'check/object': [Group, 'blue'],
  'check/photograph': [Camera, 'orange'],
  'check/policy': [Government, 'red'],
  'check/report': [Chart, 'green'],
  'check/volunteer': [Heart, 'red'],
  'shouye/admin/more': [Box, 'grey'],
  'shouye/admin/push': [Send, 'indigo'],
  'shouye/dangweishuji/dangyuanzhijia': [Group, 'red'],
  'shouye/dangweishuji/gongzuotaishouye': [Briefcase, 'indigo'],
  'shouye/dangweishuji/yingji': [Alert, 'red'],
  'shouye/dangweishuji/zhengfufuwudongtai': [Announcement, 'orange'],
  'shouye/dangyuan/more': [More, 'green'],
  'shouye/grid/dangyuanCode': [QrCode, 'indigo'],
} satisfies Record<string, [Component, Colour]>

/**
 * The exact names, not just any string. This works because `pictures` is checked with `satisfies`;
 * an annotation as `Record<string, …>` would widen the keys to string, and an unknown name would
 * no longer be caught. Renaming or removing an entry thus shows up as a type error wherever this
 * type is used.
 */
export type PictureName = keyof typeof pictures
