const acts: Record<number, { name: string; right: string }> = {
  1: { name: '导出', right: '导出' },
  2: { name: '移除', right: '移除人员' },
}

/** What a grid member's request asks for: the act, and the right to it. */
export const actOf = (recordType: number) => acts[recordType] ?? { name: '', right: '' }
