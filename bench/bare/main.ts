// The yardstick: nothing but Vue and three of Vant's controls.
import { createApp, h, ref } from 'vue'
import { Button, Field, Tab, Tabs } from 'vant'
import 'vant/es/button/style'
import 'vant/es/field/style'
import 'vant/es/tab/style'
import 'vant/es/tabs/style'

const text = ref('')
createApp(() => h(Tabs, null, () => [
  h(Tab, { title: '一' }, () => [h(Field, { modelValue: text.value, label: '手机' }), h(Button, { type: 'primary' }, () => '登录')]),
  h(Tab, { title: '二' }),
])).mount('#app')
