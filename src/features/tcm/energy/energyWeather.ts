import { CloudSun, type LucideIcon, Sun } from 'lucide-react'
import { getColour, type Tint } from '@/ui/tint'

/** Weather themes and moods for the energy index. */

export type EnergyWeatherTheme = { label: string; badge: string; icon: LucideIcon; background: string }

const glow = (place: string, tint: Tint, percent: number) =>
  `radial-gradient(60% 70% at ${place} 0%, color-mix(in srgb, ${getColour(tint)} ${percent}%, transparent), transparent)`

const SUNNY: EnergyWeatherTheme = {
  label: '晴朗',
  badge: '晴天能量',
  icon: Sun,
  background: [glow('10%', 'ochre', 18), glow('95%', 'ochre', 14)].join(),
}
const CLOUDY: EnergyWeatherTheme = {
  label: '多云',
  badge: '云层能量',
  icon: CloudSun,
  background: [glow('10%', 'soft', 16), glow('95%', 'faint', 12)].join(),
}

export const getEnergyWeatherTheme = (index: number) => (index > 75 ? SUNNY : CLOUDY)

export type EnergyMood = { label: string; level: '高能量' | '低能量'; tone: '高愉悦' | '低愉悦' }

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
