import { getAppEquity } from '@/api'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** The rules for levels and points; the level page passes the text on if it has it. */
export class MyLevelExplain extends Page {
  description = ''
  failure = ''

  onLoad() { return this.load() }

  async load() {
    this.description = (shell.storage.get('equityDescription') || {}).description ?? ''
    if (this.description) return
    const { data, message } = await getAppEquity()
    this.description = data?.equityDescription?.[0]?.description ?? ''
    this.failure = data ? '' : message
  }
}
