import { expect, test } from 'vitest'
import { downscaleImageToJpeg } from './images'

const createPicture = (width: number, height: number) =>
  new OffscreenCanvas(width, height).getContext('2d')!.canvas.convertToBlob()

test.each([
  { picture: [1600, 1000], limits: [800, 400], kept: [800, 500] },
  { picture: [600, 900], limits: [800, 400], kept: [266, 400] },
  { picture: [289, 289], limits: [200, 200], kept: [200, 200] },
  { picture: [150, 100], limits: [200, 200], kept: [150, 100] },
])('scales an image of $picture to $kept if the limits are $limits', async ({ picture, limits, kept }) => {
  const address = await downscaleImageToJpeg(await createPicture(picture[0]!, picture[1]!), ...limits)
  expect(address).toMatch(/^data:image\/jpeg;base64,/)
  const image = new Image()
  image.src = address
  await image.decode()
  expect([image.naturalWidth, image.naturalHeight]).toEqual(kept)
})

test('makes transparent areas white', async () => {
  const context = new OffscreenCanvas(10, 10).getContext('2d')!
  const image = new Image()
  image.src = await downscaleImageToJpeg(await context.canvas.convertToBlob())
  await image.decode()
  context.drawImage(image, 0, 0)
  expect([...context.getImageData(5, 5, 1, 1).data]).toEqual([255, 255, 255, 255])
})
