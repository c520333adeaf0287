import type { MallCart, MallCartLine, MallSkuCheck } from '@/api/records/mall'
import type { LineState } from '@/features/mall/settle'
import { merged } from '@/features/mall/merged'
import { NO_STORE } from '@/features/mall/orderLine'
import { isForOthers } from '@/features/mall/prices'
import { answerFor, limitLeft, shelfState } from '@/features/mall/settle'

/** 999: the discount of the line is for other member levels. */
export type RowState = LineState | 999

/** A row of the cart; a row that can't be bought may stand for several lines. */
export interface CartRow { ids: number[], line: MallCartLine, quantity: number, state: RowState, stock: number }

interface CartGroup { storeCode: string, storeName: string, rows: CartRow[] }

const sameSku = (a: MallCartLine, b: MallCartLine) => a.goodsId === b.goodsId && a.skuCode === b.skuCode

/** Merges lines with the same variant and store. */
export const mergeLines = (lines: MallCartLine[]): MallCartLine[] => merged(lines, ({ goodsId, skuCode, storeCode }) => [goodsId, skuCode, storeCode])

/** The lines of both tabs, in the form in which they are changed and sent back. */
export function linesOf({ cartsDetailDeliveryList = [], cartsDetailList = [] }: Partial<MallCart>): Record<'express' | 'atStore', MallCartLine[]> {
  const express = cartsDetailDeliveryList.map(line => ({ ...line, storeCode: NO_STORE, storeName: '' }))
  return {
    express: mergeLines(express).map(line => ({ ...line, removeTempGoodsFlag: express.filter(one => sameSku(one, line)).length > 1 ? 1 : 0 })),
    atStore: cartsDetailList.map(line => ({ ...line, storeCode: String(line.storeCode ?? NO_STORE) })),
  }
}

function stateOf(line: MallCartLine, check: MallSkuCheck[], level: number | undefined): RowState {
  // the buy limit is shown before all other reasons
  if (limitLeft(check, line.goodsId) <= 0) return 4
  return isForOthers(line, level) ? 999 : shelfState(answerFor(check, line), line.quantity)
}

/** Splits the lines into those that can be bought, by store, and the others. Too many pieces don't make a line invalid. */
export function sortLines(lines: MallCartLine[], check: MallSkuCheck[], level: number | undefined): { groups: CartGroup[], invalid: CartRow[] } {
  const groups: CartGroup[] = []
  const invalid: CartRow[] = []
  for (const line of lines) {
    const state = stateOf(line, check, level)
    const row: CartRow = { ids: [line.id], line, quantity: line.quantity, state: state === 3 ? 0 : state, stock: answerFor(check, line)?.stock ?? Infinity }
    if (row.state === 0) {
      const group = groups.find(({ storeCode }) => storeCode === line.storeCode)
      if (group) group.rows.push(row)
      else groups.push({ storeCode: line.storeCode, storeName: line.storeName, rows: [row] })
    } else {
      const held = invalid.find(other => sameSku(other.line, line))
      if (held) Object.assign(held, { ids: [...held.ids, line.id], quantity: held.quantity + line.quantity })
      else invalid.push(row)
    }
  }
  return { groups: [...groups].sort((a, b) => Number(a.storeCode === NO_STORE) - Number(b.storeCode === NO_STORE)), invalid }
}
