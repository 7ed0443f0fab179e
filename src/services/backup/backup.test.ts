import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { readText } from '@/platform/keyValueStore'
import { getProfile, updateProfile } from '../profile/profileStore'
import { saveConstitutionTest } from '../profile/testResults'
import { DEFAULT_USER_PROFILE, type ProfileUpdate, type UserProfile } from '../profile/userProfile'
import { bodyMetrics, enterBodyMetric, getBloodType } from '../wellness/bodyMetrics'
import { importBackupFile, readBackup } from './backup'
import { restoreProfileFromJson } from './profileFile'

// The ages in the tables below depend on the date.
beforeAll(() => void vi.setSystemTime('2026-12-23T04:00:00Z'))
afterAll(() => vi.useRealTimers())

test('imports only texts, and no SSH gateway, known hosts or old password hash', () => {
  const backup = {
    userProfile: '{}',
    diary: '[1]',
    size: 5,
    empty: '',
    settings: { a: 1 },
    'set_aside:diary:1': '[断',
    solvane_ssh_gateway_url: 'ws://elsewhere.example',
    solvane_ssh_known_hosts_v1: '{}',
    solvane_master_password_hash: '9f86d0',
  }
  expect(readBackup(JSON.stringify(backup))).toEqual([
    ['userProfile', '{}'],
    ['diary', '[1]'],
    ['empty', ''],
    ['set_aside:diary:1', '[断'],
  ])
})

test.each([
  ['customAIModels', '[{"id":"a","API_KEY" : "sk-1"}]', '[{"id":"a","API_KEY":""}]'],
  ['customAIModels', '[{"id":"a","\\u0041PI_KEY":"sk-1"}]', '[{"id":"a","API_KEY":""}]'],
  ['solvane_built_in_endpoints_v1', '{"a":"https://a.example/?\\u006bey=sk-1"}', '{"a":"https://a.example/"}'],
])('imports %s without the API keys of models: %s', (key, text, imported) => {
  expect(readBackup(JSON.stringify({ userProfile: '{}', [key]: text }))).toContainEqual([key, imported])
})

test('imports the proxy password of an earlier version, which the next start moves to the secrets', () => {
  const proxy = '{"password":"1"}'
  const entries = readBackup(JSON.stringify({ userProfile: '{}', solvane_proxy_config_v1: proxy }))
  expect(entries).toContainEqual(['solvane_proxy_config_v1', proxy])
})

test.each([
  ['{"a":"1', '备份文件不是标准 JSON。'],
  ['["a"]', '备份文件格式不正确（顶层应为对象）。'],
  ['{"name":"another application","userProfile":{}}', '文件里没有可以导入的数据。'],
  [JSON.stringify(DEFAULT_USER_PROFILE), '这是用户资料，请用 JSON 还原。'],
])('rejects %s, which is not a backup', (text, message) => {
  expect(() => readBackup(text)).toThrow(message)
})

const current: UserProfile = {
  ...DEFAULT_USER_PROFILE,
  birthday: '1990-01-28',
  avatar: 'data:image/jpeg;base64,A',
  bodyTypeScores: { 平和质: 60 },
  bodyConstitutionScore: 68,
  ownedBadges: ['badge_laba'],
}

/** A profile in memory, with the function that screens would get to change it. */
function createProfile(initial: UserProfile) {
  const holder = {
    profile: initial,
    update(next: ProfileUpdate) {
      holder.profile = typeof next === 'function' ? next(holder.profile) : next
    },
  }
  return holder
}

/** Returns the number of restored fields, and all fields that have changed. */
function restore(source: unknown) {
  const holder = createProfile(current)
  const count = restoreProfileFromJson(typeof source === 'string' ? source : JSON.stringify(source), holder.update)
  const isChanged = ([name, value]: [string, unknown]) => value !== current[name as keyof UserProfile]
  return { count, changed: Object.fromEntries(Object.entries(holder.profile).filter(isChanged)) }
}

const place = { city: '成都市', longitude: 104.07, latitude: 30.67 }
test.each([
  ['numbers written as texts', { age: ' 42 ', bodyConstitutionScore: 71.5 }, { age: 42, bodyConstitutionScore: 71.5 }],
  ['a one-digit hour', { birthTime: '9:05' }, { birthTime: '09:05', shichen: '巳时', solarTime: '08:58' }],
  ['an unknown birth time', { birthTime: '' }, { birthTime: '', shichen: '' }],
  ['a place under its earlier field name', { currentLocation: { ...place, zip: 1 } }, { residencePlace: place }],
  ['only numeric scores', { enneagramScores: { 一: 3, 二: '4' } }, { enneagramScores: { 一: 3 } }],
  [
    'a constitution, and computes its score',
    { bodyType: 'qixu', bodyTypeScores: { qixu: 8, pinghe: 2 } },
    { bodyType: 'qixu', bodyTypeScores: { qixu: 8, pinghe: 2 }, bodyConstitutionScore: 54 },
  ],
  [
    'a birth, and derives the other facts from it',
    { birthday: '2000-06-21', birthTime: '12:10' },
    {
      birthday: '2000-06-21',
      birthTime: '12:10',
      shichen: '午时',
      solarTime: '12:14',
      zodiac: '双子座',
      chineseZodiac: '龙',
      lunarDate: '庚辰年 五月二十',
      age: 26,
      physiologicalAge: 26,
    },
  ],
  [
    'a birth, and derives only the facts that the text lacks',
    { birthday: '2000-06-21', zodiac: '巨蟹座', physiologicalAge: 20 },
    {
      birthday: '2000-06-21',
      zodiac: '巨蟹座',
      solarTime: '08:34',
      chineseZodiac: '龙',
      lunarDate: '庚辰年 五月二十',
      age: 26,
      physiologicalAge: 20,
    },
  ],
])('restores %s', (_, source, changed) => {
  const neverRestored = { avatar: 'x', backgroundImage: 'x', ownedBadges: [] }
  expect(restore({ ...source, ...neverRestored })).toEqual({ count: Object.keys(source).length, changed })
})

test('adds the leading zeros of a restored birthday', () => {
  expect(restore({ birthday: '1985-3-7' }).changed).toMatchObject({ birthday: '1985-03-07' })
})

test.each([
  ['{"nickname":', 'JSON 解析失败'],
  [[], 'JSON 顶层必须是对象。'],
  // Each field is invalid or never restored.
  [
    {
      gender: '男',
      birthday: '',
      birthTime: '下午三点',
      bloodType: 'C型',
      age: '',
      physiologicalAge: '四十',
      nickname: 5,
      avatar: 'x',
      bodyTypeScores: { 平和质: '60' },
      birthPlace: { city: '成都市', longitude: 104 },
      nameScore: { tian: 1 },
      residencePlace: {},
      currentPlace: place,
    },
    '未识别到可还原字段',
  ],
])('restoring %j throws "%s"', (source, message) => {
  expect(() => restore(source)).toThrow(message)
})

test.each([
  [{ birthday: '2000-06-21' }, '还缺性别'],
  [{ birthTime: '09:00', gender: 'male' }, '还缺出生日期'],
  [{ birthTime: '', gender: 'male' }, '还缺出生日期'],
])('does not replace only a part of the sample birth: %j', (source, message) => {
  const { update } = createProfile(DEFAULT_USER_PROFILE)
  expect(() => restoreProfileFromJson(JSON.stringify(source), update)).toThrow(message)
})

test('replaces the time of the sample birth by that of the restored double-hour', () => {
  const holder = createProfile(DEFAULT_USER_PROFILE)
  restoreProfileFromJson('{"birthday":"2000-06-21","gender":"male","shichen":"辰时"}', holder.update)
  expect(holder.profile).toMatchObject({ birthday: '2000-06-21', gender: 'male', birthTime: '08:00' })
})

test('also replaces the copies of the constitution and the blood type that other screens read', () => {
  saveConstitutionTest({ qixu: 10, yangxu: 6 })
  enterBodyMetric('blood_type', 'O型')
  restoreProfileFromJson('{"bodyType":"yinxu","bloodType":"A型"}', updateProfile)
  expect(JSON.parse(readText('body_constitution_data') ?? '')).toMatchObject({ mainType: 'yinxu' })
  expect(getBloodType(bodyMetrics.read(), getProfile())).toBe('A型')
})

// The last test, as the store accepts no writes after an import.
test('restores a file with a damaged character', async () => {
  const bytes = new TextEncoder().encode('{"userProfile":"{}","diary":"早睡"}')
  // The last byte of 睡.
  bytes[bytes.length - 3] = 0xff
  await importBackupFile(new Blob([bytes]), async () => true)
  expect(readText('diary')).toMatch(/^早/)
})
