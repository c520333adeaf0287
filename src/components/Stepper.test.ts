import { expect, it, vi } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import { NO_STOCK } from '@/common/stock'
import { clearMessages, messages, spoken, toast } from '@/shell/messages'
import Stepper from './Stepper.vue'

/** Taps a button; returns what the parent and the customer are told. */
function tap(name: '增加' | '减少', props: object) {
  const change = vi.fn()
  const root = document.createElement('div')
  const app = createApp(Stepper, { ...props, onChange: change })
  app.mount(root)
  void toast('')
  root.querySelector<HTMLElement>(`[aria-label="${name}"]`)!.click()
  app.unmount()
  return [...change.mock.calls[0] ?? [], messages.toast?.text]
}

const limited = { isGoods: true, buyLimitFlag: 1, min: 1 }

it.each<[string, '增加' | '减少', object, unknown[]]>([
  ['the last piece', '减少', { value: 1 }, [0, 0, undefined]],
  ['a piece that has to stay', '减少', { value: 1, min: 1 }, [1, 0, undefined]],
  ['stock that other lines have used up', '增加', { value: 2, isGoods: true, isMax: true }, [NO_STOCK]],
  ['the last of the stock', '增加', { value: 4, max: 4, isGoods: true }, [4, 0, NO_STOCK]],
  ['a buy limit, some bought before', '增加', { ...limited, value: 2, max: 10, buyLimitCount: 5, userBuyCount: 3 }, [2, 0, '该商品最多可购买2件,不能再多啦']],
  ['a buy limit above the stock', '增加', { ...limited, value: 10, max: 10, buyLimitCount: 20 }, [10, 0, NO_STOCK]],
  [
    'a buy limit above the stock, nearly bought up before',
    '增加',
    { ...limited, value: 5, max: 10, buyLimitCount: 20, userBuyCount: 15 },
    [5, 0, '该商品最多可购买5件,不能再多啦'],
  ],
  ['a line of a cart, one more', '增加', { ...limited, value: 2, max: 10, buyLimitCount: 20, cartFlag: true, cartBuyCount: 6 }, [3, 6, undefined]],
  ['a line of a cart, one less', '减少', { ...limited, value: 2, max: 10, buyLimitCount: 20, cartFlag: true, cartBuyCount: 6 }, [1, 5, undefined]],
  ['the last gift card of an order', '增加', { value: 5, max: 5, isGiftCard: true }, [5, 0, '已达购买数量上限、无法继续添加']],
  ['something that can\'t be changed', '增加', { value: 1, changeDisabled: true }, [undefined]],
  ['something that has run out', '减少', { value: 3, sellOut: true }, [undefined]],
])('%s', (_, name, props, told) => expect(tap(name, props)).toEqual(told))

it.each<[string, number, string | undefined]>([
  ['3', 3, undefined],
  ['2.5', 2, undefined],
  ['', 1, undefined],
  ['-4', 1, undefined],
  ['三', 1, undefined],
  ['51', 50, '已达购买数量上限、无法继续添加'],
  ['1000', 50, '单次最多只能购买999份'],
])('%s typed as a number of gift cards', (text, count, said) => {
  const change = vi.fn()
  const root = document.createElement('div')
  const app = createApp(Stepper, { value: 2, min: 1, max: 50, isGiftCard: true, onChange: change })
  app.mount(root)
  void toast('')
  const field = root.querySelector('input')!
  field.value = text
  field.dispatchEvent(new Event('change'))
  app.unmount()
  expect([change.mock.calls[0]?.[0], messages.toast?.text]).toEqual([count, said])
})

it('says only the newest number of quick taps', async () => {
  clearMessages()
  const value = ref(1)
  const root = document.createElement('div')
  const app = createApp({ render: () => h(Stepper, { value: value.value, label: '牛奶', onChange: wanted => { value.value = wanted } }) })
  app.mount(root)
  for (let taps = 0; taps < 2; taps++) {
    root.querySelector<HTMLElement>('.plus')!.click()
    await nextTick()
  }
  app.unmount()
  expect(spoken.text).toBe('牛奶，3')
})
