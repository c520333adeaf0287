import * as shell from '@/shell'

export function confirmReceiptDialog(): Promise<boolean | undefined> {
  return shell.modal({ title: '确认收到餐品了吗？', content: '为了保证你的权益,请收到餐品确认无误后再点击\'确认收货\'', confirmText: '确认收货' })
}

export function confirmPickUpDialog(): Promise<boolean | undefined> {
  return shell.modal({ title: '确认取到餐品了吗？', content: '为了保证你的权益,请确认餐品无误后再点击\'确认取餐\'', confirmText: '确认取餐' })
}
