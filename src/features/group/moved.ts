import type { Page } from '@/shell/page'

const texts: Record<string, string> = { 1: '当前拼团已满，已自动为你匹配其他团', 2: '当前拼团已满，你已自动成为新团长' }

/** Tells a customer after his payment if his group was full and he was moved to another one. */
export async function tellMoved(page: Page, togetherStatus: number | string = ''): Promise<void> {
  const content = texts[togetherStatus]
  if (content) await page.modal({ title: '温馨提示', content, confirmText: '知道了', showCancel: false })
}
