/*
 * Titles an agreement page by the query's type; an unknown or missing type gives 用户协议.
 */
import type { Query } from '@/shell'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

const titles: Record<string, string> = { charge: '购卡协议', private: '隐私政策' }

export class Agreement extends Page {
  onLoad({ type = '' }: Query) { shell.setTitle(titles[type] ?? '用户协议', this) }
}
