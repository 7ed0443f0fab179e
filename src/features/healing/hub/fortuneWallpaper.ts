import { saveFile } from '@/platform/files'
import type { GoodLuckSign } from '@/services/prompts/fortuneStick'

// All sizes are in pixels.
const WIDTH = 1080
const HEIGHT = 1920
const LEFT = 90
const LINE_WIDTH = 900
const LINE_HEIGHT = 64
const MESSAGE_TOP = 700
const MESSAGE_SIZE = 42
const FONT = '"Noto Sans SC", sans-serif'

/** Saves the sign as a PNG wallpaper. Resolves to `false` if the user cancels; rejects if saving fails. */
export async function exportFortuneWallpaper(sign: GoodLuckSign): Promise<boolean> {
  const picture = drawWallpaper(sign)
  const blob = await new Promise<Blob | null>((resolve) => picture.toBlob(resolve, 'image/png'))
  if (!blob) throw new Error('The wallpaper could not be encoded')
  return saveFile(`solvane_fortune_${Date.now()}.png`, blob)
}

function drawWallpaper({ 卦: hexagram, name, msg }: GoodLuckSign) {
  const canvas = document.createElement('canvas')
  canvas.width = WIDTH
  canvas.height = HEIGHT
  const context = canvas.getContext('2d')
  if (!context) throw new Error('The wallpaper could not be drawn')

  const background = context.createLinearGradient(0, 0, WIDTH, HEIGHT)
  background.addColorStop(0, '#0b0d17')
  background.addColorStop(1, '#1b1433')
  context.fillStyle = background
  context.fillRect(0, 0, WIDTH, HEIGHT)
  // A faint disc in the upper right corner.
  context.fillStyle = 'rgba(255,255,255,0.06)'
  context.beginPath()
  context.arc(860, 320, 320, 0, Math.PI * 2)
  context.fill()

  const write = (text: string, size: number, colour: string, top: number) => {
    context.font = `${size}px ${FONT}`
    context.fillStyle = colour
    context.fillText(text, LEFT, top)
  }
  write('今日签文', 72, '#fbbf24', 220)
  write(hexagram, 120, '#ffffff', 420)
  write(name, 54, 'rgba(255,255,255,0.8)', 510)
  // Needed already to measure the lines.
  context.font = `${MESSAGE_SIZE}px ${FONT}`
  const lines = wrapText(msg, (line) => context.measureText(line).width <= LINE_WIDTH)
  for (const [index, line] of lines.entries()) {
    write(line, MESSAGE_SIZE, 'rgba(255,255,255,0.7)', MESSAGE_TOP + index * LINE_HEIGHT)
  }
  return canvas
}

/** Breaks lines after any character, as is usual in Chinese. */
export function wrapText(text: string, fits: (line: string) => boolean): string[] {
  const lines = ['']
  for (const character of text) {
    const longer = lines.at(-1) + character
    if (fits(longer)) lines[lines.length - 1] = longer
    else lines.push(character)
  }
  return lines
}
