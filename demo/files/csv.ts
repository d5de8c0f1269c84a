/** Without it, spreadsheet programs don't take the text for UTF-8. */
const BYTE_ORDER_MARK = '\uFEFF'

/** A text that begins like a formula gets an apostrophe before it, so that no spreadsheet runs it. */
const cellOf = (value: string | number) =>
  typeof value === 'number' ? value : `"${value.replace(/^(?=\s*[=+\-@])/, "'").replaceAll('"', '""')}"`

export const csvOf = (rows: (string | number)[][]) =>
  BYTE_ORDER_MARK + rows.map(row => `${row.map(cellOf).join()}\r\n`).join('')
