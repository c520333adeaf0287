import * as shell from '@/shell'

/** Calls a store, a rider or the service line; Android has to be asked for the permission first. */
export async function makePhone(number: string | undefined): Promise<void> {
  if (!number) return
  if (shell.phone.platform === 'ios' || await shell.askPermission('phone')) return shell.call(number)
  const { page } = shell.pages().at(-1)!
  await shell.toast('请开启电话权限')
  // not if the customer has left the page meanwhile
  page?.after(1000, () => page.inFront && shell.openPermissionSettings('phone'))
}
