/** The emblems of the traditional arts: one simple symbol each. */

import { Glyph } from './canvas'

/** The Northern Dipper, whose handle points to the twelve regions of the sky in turn, and the pole star. */
export const ChineseZodiac = () => (
  <Glyph from="#b6dcff" to="#7d6fd6">
    <path d="M9 37 10 55 34 56 37 39M9 37 37 39 47 30 52 18 59 7" fill="none" strokeWidth="3" />
    {DIPPER.map(([x, y]) => (
      <circle key={x} cx={x} cy={y} r="4.5" />
    ))}
    <path d="M15 2c1 9 3 11 12 12-9 1-11 3-12 12-1-9-3-11-12-12 9-1 11-3 12-12Z" />
  </Glyph>
)

const DIPPER = [
  [9, 37],
  [10, 55],
  [34, 56],
  [37, 39],
  [47, 30],
  [52, 18],
  [59, 7],
]

export const MeridianClock = () => (
  <Glyph from="#a9f0cf" to="#2f93a8">
    <circle cx="32" cy="32" r="28" fill="none" strokeWidth="4" />
    <path
      d="M32 11.5h0M42.2 14.2h0M49.8 21.8h0M52.5 32h0M49.8 42.2h0M42.2 49.8h0M32 52.5h0M21.8 49.8h0M14.2 42.3h0M11.5 32h0M14.2 21.8h0M21.7 14.2h0"
      strokeWidth="3.2"
    />
    <path d="M32 20v12l7.5 5" fill="none" strokeWidth="4.5" />
  </Glyph>
)

export const ThirtySixPalaces = () => (
  <Glyph from="#ffe0a0" to="#dd6a4c">
    <path d="M27 4h10c2 7 9 11 19 10-1 5-4 8-8 8H16c-4 0-7-3-8-8 10 1 17-3 19-10ZM23 25h18v11H23Z" />
    <path d="M8 25h4c1 4 4 6 9 5.5-.5 3.5-2 5.5-4 5.5H4c-2 0-3.5-2-4-5.5C5 31 7 29 8 25Zm44 0h4c1 4 3 6 8 5.5-.5 3.5-2 5.5-4 5.5H47c-2 0-3.5-2-4-5.5 5 .5 8-1.5 9-5.5Z" />
    <path d="M4 39h56v20H39.5V51a7.5 7.5 0 0 0-15 0v8H4Z" />
  </Glyph>
)

/** The star of the emperor, within the wall of its palace. */
export const ZiweiPalace = () => (
  <Glyph from="#f3d0ff" to="#8a63e0">
    <path d="M32 2c2 22 8 28 30 30-22 2-28 8-30 30-2-22-8-28-30-30C24 30 30 24 32 2Z" />
    <path
      d="M41.8 9A25 25 0 0 1 55 22.2M55 41.8A25 25 0 0 1 41.8 55M22.2 55A25 25 0 0 1 9 41.8M9 22.2A25 25 0 0 1 22.2 9"
      fill="none"
      strokeWidth="3"
    />
  </Glyph>
)

/** The gourd, whose name sounds like fortune. */
export const BlessingKarmic = () => (
  <Glyph from="#ffdf9e" to="#e0607a">
    <path d="M32 11c0-5 2-8 7-9" fill="none" strokeWidth="2.5" />
    <path d="M31 8C27 9 22 7 20 2c5-1 10 1 11 6Z" />
    <path d="M32 10c6 0 10 4 10 9.5 0 4-3 6-4.5 8.5h-11c-1.5-2.5-4.5-4.5-4.5-8.5C22 14 26 10 32 10Z" />
    <path d="M27.5 30.5h9" strokeWidth="2.2" />
    <path
      d="M26.5 33h11c2 3.5 12.5 5 12.5 15 0 8.5-7.5 14-18 14s-18-5.5-18-14c0-10 10.5-11.5 12.5-15ZM32 39q-5 4 0 8.5 5-4.5 0-8.5Zm0 19q5-4 0-8.5-5 4.5 0 8.5ZM22.5 48.5q4 5 8.5 0-4.5-5-8.5 0Zm19 0q-4-5-8.5 0 4.5 5 8.5 0Z"
      fillRule="evenodd"
    />
  </Glyph>
)

export const SolarTerm = () => (
  <Glyph from="#ffd3dc" to="#e08a5a">
    <path d="M32 27.5C24 22 19.5 14 22.5 7.5C24.5 3 29.5 2 32 6C34.5 2 39.5 3 41.5 7.5C44.5 14 40 22 32 27.5ZM38.2 32C40.9 22.7 47.2 15.9 54.3 16.8C59.2 17.3 61.7 21.7 58.6 25.3C63.2 26.5 63.8 31.6 60.1 34.8C54.9 39.7 45.9 37.9 38.2 32ZM35.8 39.3C45.5 39 53.9 42.8 55.3 49.9C56.3 54.7 52.8 58.4 48.5 56.7C48.8 61.4 44.2 63.5 39.9 61C33.6 57.5 32.6 48.4 35.8 39.3ZM28.2 39.3C31.4 48.4 30.4 57.5 24.1 61C19.8 63.5 15.2 61.4 15.5 56.7C11.2 58.4 7.7 54.7 8.7 49.9C10.1 42.8 18.5 39 28.2 39.3ZM25.8 32C18.1 37.9 9.1 39.7 3.9 34.8C0.2 31.6 0.8 26.5 5.4 25.3C2.3 21.7 4.8 17.3 9.7 16.8C16.8 15.9 23.1 22.7 25.8 32Z" />
    <circle cx="32" cy="34" r="3.5" />
  </Glyph>
)

/** A page of the calendar, with the chosen day ticked. */
export const AlmanacPicking = () => (
  <Glyph from="#c9f2a8" to="#2f9a78">
    <path d="M19 4v7M41 4v7" strokeWidth="5" />
    <path
      d="M5 22v-8a6 6 0 0 1 6-6h38a6 6 0 0 1 6 6v8Zm0 3.5h50v8.8A16 16 0 0 0 34.5 56H11a6 6 0 0 1-6-6Zm8 8v5h5v-5Zm11 0v5h5v-5Zm-11 10v5h5v-5Zm11 0v5h5v-5Z"
      fillRule="evenodd"
    />
    <path
      d="M49 35.5a13 13 0 1 1 0 26 13 13 0 0 1 0-26Zm-2 18.8 8.5-8.5-2.5-2.5-6 6-2.5-2.5-2.5 2.5Z"
      fillRule="evenodd"
    />
  </Glyph>
)

/** Yin and yang, within the eight gates. */
export const QimenDivination = () => (
  <Glyph from="#f6efe0" to="#7f9bb8">
    <path
      d="M32 11a21 21 0 0 1 0 42 10.5 10.5 0 0 1 0-21 10.5 10.5 0 0 0 0-21Zm0 27.5a4 4 0 1 0 0 8 4 4 0 0 0 0-8Z"
      fillRule="evenodd"
    />
    <circle cx="32" cy="21.5" r="4" />
    <circle cx="32" cy="32" r="20" fill="none" strokeWidth="2.2" />
    <path
      d="M45.6 7A28.5 28.5 0 0 1 57 18.4M59.3 23.9A28.5 28.5 0 0 1 59.3 40.1M57 45.6A28.5 28.5 0 0 1 45.6 57M40.1 59.3A28.5 28.5 0 0 1 23.9 59.3M18.4 57A28.5 28.5 0 0 1 7 45.6M4.7 40.1A28.5 28.5 0 0 1 4.7 23.9M7 18.4A28.5 28.5 0 0 1 18.4 7M23.9 4.7A28.5 28.5 0 0 1 40.1 4.7"
      fill="none"
      strokeWidth="4"
      strokeLinecap="butt"
    />
  </Glyph>
)
