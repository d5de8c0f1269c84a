import { visualImage } from '@/units/function'

export interface Report {
  name: string
  url: string
}

interface Entry {
  Name: string
  PDFImagePath: string
}

/** The path decides what is fetched from the community's server: it must stay below the uploaded files. */
const isEntry = (entry: Partial<Entry> | null): entry is Entry =>
  typeof entry?.Name === 'string' && typeof entry.PDFImagePath === 'string' && !entry.PDFImagePath.includes('..')

function reportsIn(text: string): Report[] | undefined {
  try {
    const entries = JSON.parse(text) as Partial<Entry>[]
    if (!entries.every(isEntry)) return undefined
    return entries.map(({ Name, PDFImagePath }) => ({ name: Name, url: visualImage(encodeURI(PDFImagePath)) }))
  } catch {
    return undefined
  }
}

/**
 * What a scanned code stands for: a list of reports, which names PDF files, or else a grid member's request, for those
 * who decide on them. Nothing when the code is foreign.
 */
export function meaningOf(text: string, decides: boolean): { reports: Report[] } | { request: string } | undefined {
  if (!text.includes('pdf')) return decides ? { request: text } : undefined
  const reports = reportsIn(text)
  return reports && { reports }
}
