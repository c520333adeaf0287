import { getAppEquity } from '@/api'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** What the chain says of levels and points; the level page hands it over when it has it. */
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
