import { roundTo } from './numbers'

const UNITS = ['B', 'KB', 'MB', 'GB']

/** Converts a size to the largest unit in which it is at least 1. */
export function inLargestUnit(bytes: number) {
  if (bytes <= 0) return { value: 0, unit: 'B' }
  // Each unit is 1024 (2 ** 10) times the one before it.
  const power = Math.min(Math.floor(Math.log2(bytes) / 10), UNITS.length - 1)
  return { value: bytes / 1024 ** power, unit: UNITS[power]! }
}

/** 1536 bytes become "1.5 KB". */
export function formatFileSize(bytes: number, decimals: number): string {
  const { value, unit } = inLargestUnit(bytes)
  return `${roundTo(value, decimals)} ${unit}`
}
