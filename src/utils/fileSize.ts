import { roundTo } from './numbers'

const UNITS = ['B', 'KB', 'MB', 'GB']

/** 1536 bytes read 1.5 KB. */
export function formatFileSize(bytes: number, decimals: number): string {
  if (bytes <= 0) return '0 B'
  const unit = Math.min(Math.floor(Math.log2(bytes) / 10), UNITS.length - 1)
  return `${roundTo(bytes / 1024 ** unit, decimals)} ${UNITS[unit]}`
}
