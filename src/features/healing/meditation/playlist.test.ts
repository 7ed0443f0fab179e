import { expect, test } from 'vitest'
import { getImportPath, meditationPlaylist, preparePlaylist } from './playlist'
import { MEDITATION_TRACKS } from './tracks'

const paths = () => meditationPlaylist.read().map(({ path }) => path)

test('updates the URLs of built-in tracks, and keeps only imports that are files on the device', async () => {
  const foreign = 'https://stranger.example/a.mp3'
  const items: [id: string, path: string, isLocalFile: boolean][] = [
    ['local-ocean', foreign, false],
    ['1', 'file:///data/meditation_music/meditation_1.mp3', true],
    ['2', foreign, true],
    ['3', foreign, false],
    ['4', '//stranger.example/a.mp3', true],
    ['5', 'blob:http://localhost/5', true],
  ]
  await meditationPlaylist.write(
    items.map(([id, path, isLocalFile]) => ({ id, name: id, path, remoteUrl: foreign, isLocalFile, addedAt: 0 })),
  )
  preparePlaylist()
  expect(paths()).toEqual([expect.stringMatching(/^\/.*ocean/), 'file:///data/meditation_music/meditation_1.mp3'])
})

test('restores the built-in tracks if the list is empty', async () => {
  await meditationPlaylist.write([])
  preparePlaylist()
  expect(paths()).toHaveLength(MEDITATION_TRACKS.length)
})

test.each([
  ['雨.ogg', 'ogg'],
  ['x.m4a/../../a', 'mp3'],
  ['雨.', 'mp3'],
  ['雨', 'mp3'],
  [undefined, 'mp3'],
])('stores an import named %s with the extension %s', (name, extension) => {
  expect(getImportPath('7', name)).toBe(`meditation_music/meditation_7.${extension}`)
})
