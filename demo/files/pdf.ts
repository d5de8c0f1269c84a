/** Text in the form that the font below reads: two bytes a character, as hexadecimal digits. */
const hexOf = (text: string) => Array.from({ length: text.length }, (_, i) =>
  text.charCodeAt(i).toString(16).padStart(4, '0')).join('')

/** A one-page report. Readers bring the Chinese font themselves. */
export function pdfOf(title: string) {
  // PDF measures y from the bottom of the page, so the title at 740 stands above the lines at 700
  // and 676.
  const write = (size: number, y: number, text: string) => `BT /F1 ${size} Tf 72 ${y} Td <${hexOf(text)}> Tj ET`
  const page = [
    write(22, 740, title),
    write(12, 700, '本报告由社区服务平台根据工作记录自动汇总。'),
    write(12, 676, '走访、服务和民意办理情况请以平台数据为准。'),
  ].join('\n')
  // The order matters: the entry at index i becomes object i + 1, and references such as `4 0 R`
  // count on that.
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${page.length} >>\nstream\n${page}\nendstream`,
    '<< /Type /Font /Subtype /Type0 /BaseFont /STSong-Light /Encoding /UniGB-UCS2-H /DescendantFonts [6 0 R] >>',
    '<< /Type /Font /Subtype /CIDFontType0 /BaseFont /STSong-Light /FontDescriptor 7 0 R'
    + ' /CIDSystemInfo << /Registry (Adobe) /Ordering (GB1) /Supplement 4 >> >>',
    '<< /Type /FontDescriptor /FontName /STSong-Light /Flags 6 /FontBBox [-25 -254 1000 880] /ItalicAngle 0'
    + ' /Ascent 880 /Descent -120 /CapHeight 880 /StemV 93 >>',
  ]
  // Lengths in characters serve as byte offsets below. That holds only while everything written is
  // ASCII, which is why the Chinese text goes in as hexadecimal digits.
  let file = '%PDF-1.4\n'
  const offsets = objects.map((object, i) => {
    const offset = file.length
    file += `${i + 1} 0 obj\n${object}\nendobj\n`
    return offset
  })
  // Each entry must be exactly 20 bytes, the space before the line break included. The first
  // object starts after the nine bytes of the header, at `0000000009`.
  const table = offsets.map(offset => `${String(offset).padStart(10, '0')} 00000 n \n`).join('')
  return `${file}xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${table}`
    + `trailer << /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`
}
