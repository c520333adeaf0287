import { Popup } from 'vant'
import { expect, it } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import PicturePopup from './PicturePopup.vue'

it('keeps its picture while it fades', async () => {
  const medal = ref<string | undefined>('/pictures/level-3.svg')
  const root = document.createElement('div')
  createApp({ render: () => h(PicturePopup, { show: !!medal.value, picture: medal.value }) }).use(Popup).mount(root)
  const shown = () => root.querySelector('img')!.getAttribute('src')
  expect(shown()).toBe('/pictures/level-3.svg')
  medal.value = undefined
  await nextTick()
  expect(shown()).toBe('/pictures/level-3.svg')
})
