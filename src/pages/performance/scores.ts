/** Only shown: no score is tested against it. */
export const rateStandard = [
  { rateLevel: '优', rateScore: '90~100' },
  { rateLevel: '良', rateScore: '80~89' },
  { rateLevel: '中', rateScore: '60~79' },
  { rateLevel: '差', rateScore: '0~59' },
]

/** What a typed text counts as, and what is said when that is not what was typed. To the server, 0 is "not scored". */
export function scoreOf(typed: string): { score: number; complaint?: string } {
  const score = Number(typed.normalize('NFKC')) // Chinese keyboards also write ９０
  if (Number.isNaN(score)) return { score: 0, complaint: '评分须为数字' }
  if (score < 0) return { score: 0, complaint: '评分不能为负数' }
  if (score > 100) return { score: 100, complaint: '评分不能超过100' }
  return { score }
}
