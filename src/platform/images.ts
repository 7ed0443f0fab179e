import { readAsDataUrl } from './files'

/**
 * Scales an image down to a JPEG data URL; never enlarges it. Only the longer side is limited: the width of a landscape
 * image by `maxWidth`, otherwise the height by `maxHeight`.
 */
export async function downscaleImageToJpeg(
  file: Blob,
  maxWidth = 800,
  maxHeight = 800,
  quality = 0.7,
): Promise<string> {
  const image = await decode(await readAsDataUrl(file))
  const { naturalWidth: width, naturalHeight: height } = image
  const [longer, limit] = width > height ? [width, maxWidth] : [height, maxHeight]
  const shrink = (side: number) => Math.max(1, Math.floor(longer > limit ? (side * limit) / longer : side))
  const canvas = document.createElement('canvas')
  canvas.width = shrink(width)
  canvas.height = shrink(height)
  const context = canvas.getContext('2d')
  if (!context) throw new Error('Canvas context not available')
  // JPEG knows no transparency, and would make it black.
  context.fillStyle = 'white'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(image, 0, 0, canvas.width, canvas.height)
  return canvas.toDataURL('image/jpeg', quality)
}

async function decode(url: string): Promise<HTMLImageElement> {
  const image = new Image()
  image.src = url
  await image.decode()
  return image
}
