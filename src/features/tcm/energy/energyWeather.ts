/** Weather themes and moods for the energy index. */

import { CloudSun, type LucideIcon, Sun } from 'lucide-react'

/** `glow` is a class for the background. */
export type EnergyWeatherTheme = { label: string; badge: string; icon: LucideIcon; glow: string }

const SUNNY: EnergyWeatherTheme = {
  label: '晴朗',
  badge: '晴天能量',
  icon: Sun,
  glow: 'bg-[radial-gradient(60%_70%_at_10%_0%,--alpha(var(--color-ochre)/18%),transparent),radial-gradient(60%_70%_at_95%_0%,--alpha(var(--color-ochre)/14%),transparent)]',
}
const CLOUDY: EnergyWeatherTheme = {
  label: '多云',
  badge: '云层能量',
  icon: CloudSun,
  glow: 'bg-[radial-gradient(60%_70%_at_10%_0%,--alpha(var(--color-soft)/16%),transparent),radial-gradient(60%_70%_at_95%_0%,--alpha(var(--color-faint)/12%),transparent)]',
}

const CLOUDY_UP_TO = 75

export const getEnergyWeatherTheme = (index: number) => (index > CLOUDY_UP_TO ? SUNNY : CLOUDY)

/** `level` is the energy of the mood, `tone` its pleasantness. */
export type EnergyMood = { label: string; level: '高能量' | '低能量'; tone: '高愉悦' | '低愉悦' }

/** The limits of the moods are independent of the weather's: an index from 71 to 75 is cloudy, but pleasant. */
const MOODS: readonly (readonly [upTo: number, moods: readonly EnergyMood[]])[] = [
  [
    35,
    [
      { label: '焦虑', level: '高能量', tone: '低愉悦' },
      { label: '烦躁', level: '高能量', tone: '低愉悦' },
      { label: '疲惫', level: '低能量', tone: '低愉悦' },
      { label: '失落', level: '低能量', tone: '低愉悦' },
    ],
  ],
  [
    70,
    [
      { label: '紧绷', level: '高能量', tone: '低愉悦' },
      { label: '平静', level: '低能量', tone: '高愉悦' },
      { label: '专注', level: '高能量', tone: '高愉悦' },
      { label: '担忧', level: '低能量', tone: '低愉悦' },
    ],
  ],
  [
    100,
    [
      { label: '兴奋', level: '高能量', tone: '高愉悦' },
      { label: '喜悦', level: '高能量', tone: '高愉悦' },
      { label: '放松', level: '低能量', tone: '高愉悦' },
      { label: '满足', level: '低能量', tone: '高愉悦' },
    ],
  ],
]

/** Typical moods for an index from 0 to 100. */
export const getEnergyMoods = (index: number) => MOODS.find(([upTo]) => index <= upTo)![1]
