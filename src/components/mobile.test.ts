import { expect, it } from 'vitest'
import { createApp, h, ref, vModelText, withDirectives } from 'vue'
import { vMobile } from './mobile'

it.each([
  ['138 0000 0001', '13800000001'],
  ['+86 138-0000-0001', '13800000001'],
  // with the invisible marks that an address book copies
  ['\u202D138 0000 0001\u202C', '13800000001'],
  ['138000000012', '13800000001'],
  ['8613', '8613'],
  ['', ''],
])('of “%s” a field takes %s', (written, number) => {
  const value = ref('old')
  const place = document.createElement('div')
  createApp(() =>
    withDirectives(
      h('input', {
        'onUpdate:modelValue': (text: string) => {
          value.value = text
        },
      }),
      [[vModelText, value.value], [vMobile]],
    ),
  ).mount(place)
  const field = place.querySelector('input')!
  field.value = written
  field.dispatchEvent(new Event('input'))
  expect([field.value, value.value]).toEqual([number, number])
})
