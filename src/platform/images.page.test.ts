import { expect, test } from 'vitest'
import { downscaleImageToJpeg } from './images'

/** A transparent image. */
const createImage = (width: number, height: number) =>
  new OffscreenCanvas(width, height).getContext('2d')!.canvas.convertToBlob()

test.each([
  { size: [1600, 1000], limits: [800, 400], scaled: [800, 500] },
  { size: [600, 900], limits: [800, 400], scaled: [266, 400] },
  { size: [289, 289], limits: [200, 200], scaled: [200, 200] },
  { size: [150, 100], limits: [200, 200], scaled: [150, 100] },
])('scales an image of $size to $scaled: only its longer side must fit $limits', async ({ size, limits, scaled }) => {
  const url = await downscaleImageToJpeg(await createImage(size[0]!, size[1]!), ...limits)
  expect(url).toMatch(/^data:image\/jpeg;base64,/)
  const image = new Image()
  image.src = url
  await image.decode()
  expect([image.naturalWidth, image.naturalHeight]).toEqual(scaled)
})

test('makes transparent areas white', async () => {
  const image = new Image()
  image.src = await downscaleImageToJpeg(await createImage(10, 10))
  await image.decode()
  const context = new OffscreenCanvas(10, 10).getContext('2d')!
  context.drawImage(image, 0, 0)
  expect([...context.getImageData(5, 5, 1, 1).data]).toEqual([255, 255, 255, 255])
})
