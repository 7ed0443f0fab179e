// npm run frames: plays each action game for a minute, with the CPU slowed down four times and the same random numbers
// each time, and prints the late frames. `npm run frames 贪吃蛇` plays only that game.
import { openBuiltApp } from './built-app.mjs'

const SLOWED = 4
const SEED = 20480
const PLAY_MS = 60_000
/** One and a half frames at 60 frames per second: if one takes longer, at least one other was dropped. */
const LATE_MS = 25
const LISTED = 10

/** By the title of the game's card: the buttons to tap first, and the function that plays the game inside the page. */
const GAMES = {
  贪吃蛇: { choose: ['困难'], play: playSnake },
  飞机大战: { choose: ['困难', '开始游戏'], play: playAircraft },
}

/** Runs in the page before its own scripts: makes `Math.random` return the same numbers each time. */
function fixLuck(seed) {
  let state = seed
  Math.random = () => {
    state = (state * 1664525 + 1013904223) % 2 ** 32
    return state / 2 ** 32
  }
}

/** Runs in the page: reads the board from the canvas calls, and steers to the food where the snake has enough room. */
function playSnake() {
  const SIZE = 20
  const STEPS = { ArrowUp: [0, -1], ArrowDown: [0, 1], ArrowLeft: [-1, 0], ArrowRight: [1, 0] }
  const { clearRect, roundRect } = CanvasRenderingContext2D.prototype
  let drawn = []
  let decided
  CanvasRenderingContext2D.prototype.clearRect = function (...place) {
    drawn = []
    // After the whole frame has been drawn.
    queueMicrotask(() => steer(drawn))
    clearRect.apply(this, place)
  }
  CanvasRenderingContext2D.prototype.roundRect = function (x, y, ...shape) {
    const cell = this.canvas.clientWidth / SIZE
    // Squares have a margin of one pixel. Rounding makes all of them change cells halfway, whatever their direction.
    drawn.push([Math.round((x - 1) / cell), Math.round((y - 1) / cell)])
    roundRect.call(this, x, y, ...shape)
  }
  /** Counts the free cells that can be reached from `start`. */
  const measureRoom = (start, taken) => {
    const seen = new Set([String(start)])
    const open = [start]
    while (open.length > 0) {
      const [x, y] = open.pop()
      for (const [dx, dy] of Object.values(STEPS)) {
        const next = [x + dx, y + dy]
        if (isOutside(next) || taken.has(String(next)) || seen.has(String(next))) continue
        seen.add(String(next))
        open.push(next)
      }
    }
    return seen.size
  }
  const isOutside = ([x, y]) => Math.min(x, y) < 0 || Math.max(x, y) >= SIZE
  function steer([food, head, ...body]) {
    // Decides the next turn once per cell, when the head is halfway into it.
    if (!head || String(head) === decided) return
    decided = String(head)
    const taken = new Set(body.slice(0, -1).map(String))
    const ways = Object.entries(STEPS)
      .map(([key, [dx, dy]]) => ({ key, cell: [head[0] + dx, head[1] + dy] }))
      .filter(({ cell }) => !isOutside(cell) && !taken.has(String(cell)))
      .map(({ key, cell }) => ({
        key,
        room: measureRoom(cell, taken),
        way: Math.abs(cell[0] - food[0]) + Math.abs(cell[1] - food[1]),
      }))
    const [best] = ways.sort((one, other) => other.room - one.room || one.way - other.way)
    if (best) dispatchEvent(new KeyboardEvent('keydown', { key: best.key }))
  }
}

/** Runs in the page: flies from side to side. `SWEEP_MS` is about the time that this takes in one direction. */
function playAircraft() {
  const SWEEP_MS = 1200
  const press = (type, code) => dispatchEvent(new KeyboardEvent(type, { key: code, code }))
  let [held, other] = ['ArrowLeft', 'ArrowRight']
  setInterval(() => {
    press('keyup', held)
    ;[held, other] = [other, held]
    press('keydown', held)
  }, SWEEP_MS)
}

/** Runs in the page: returns the time and duration of each frame. Taps the buttons that let the game go on. */
async function watchFrames(duration) {
  const ANSWERS = ['太棒了！', '继续游戏', '再玩一次', '再来一局']
  const answer = () => {
    const buttons = [...document.querySelectorAll('button')]
    buttons.findLast(({ textContent }) => ANSWERS.includes(textContent.trim()))?.click()
  }
  const frames = []
  const answering = setInterval(answer, 1000)
  const nextFrame = () => new Promise((resolve) => requestAnimationFrame(resolve))
  const start = await nextFrame()
  for (let last = start; last - start < duration; ) {
    const time = await nextFrame()
    frames.push({ at: last - start, took: time - last })
    last = time
  }
  clearInterval(answering)
  return frames
}

function report(title, frames) {
  const late = frames.filter(({ took }) => took > LATE_MS)
  const longest = late.toSorted((one, other) => other.took - one.took).slice(0, LISTED)
  console.log(`${title}: ${late.length} of ${frames.length} frames were late.`)
  for (const { at, took } of longest) console.log(`${took.toFixed(0).padStart(6)} ms at ${(at / 1000).toFixed(1)} s`)
}

const asked = process.argv.slice(2)
for (const [title, { choose, play }] of Object.entries(GAMES)) {
  if (asked.length > 0 && !asked.includes(title)) continue
  const { page, nav, close } = await openBuiltApp()
  await page.addInitScript(fixLuck, SEED)
  await page.reload()
  await nav.getByText('休闲').click()
  await page.getByRole('button', { name: /^展开全部游戏/ }).click()
  await page.waitForLoadState('networkidle')
  await page.evaluate(play)
  await page.getByText(title, { exact: true }).click()
  for (const name of choose) await page.getByText(name, { exact: true }).click()
  const device = await page.context().newCDPSession(page)
  await device.send('Emulation.setCPUThrottlingRate', { rate: SLOWED })
  report(title, await page.evaluate(watchFrames, PLAY_MS))
  await close()
}
