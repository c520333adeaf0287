/** The kinds of guests whom a year has made, as the bill and its posters call them: name and slogan. */
export const guests: Record<string, [name: string, line: string, more: string]> = {
  a: ['养生派', '热牛奶加一点五谷', '把日子慢慢温热'],
  b: ['百变派', '今天奶茶 明天酸奶', '每一口都有新心情'],
  c: ['浪漫派', '一杯鲜奶一枝花', '平常日子也有甜'],
  d: ['专一派', '万千口味从眼前过', '心里只有这一瓶'],
  e: ['尝鲜派', '新品上市第一天', '你总在队伍最前面'],
  f: ['均衡派', '一手鲜奶一手面包', '早餐从来不将就'],
  g: ['元气派', '喝完这杯就出发', '太阳都追不上你'],
  h: ['仪式派', '再忙也要坐下来', '好好喝完这一杯'],
  i: ['探险派', '菜单就是你的地图', '下一站 还没喝过的'],
  j: ['未来派', '好喝的都在前面', '新的一年 常来坐坐'],
}
