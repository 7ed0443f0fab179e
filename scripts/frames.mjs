// npm run frames: plays each action game for a minute, with the CPU slowed down four times and the same random numbers
// each time, and prints the late frames. `npm run frames 贪吃蛇` plays only that game.
import { openBuiltApp } from './built-app.mjs'

const CPU_SLOWDOWN = 4
const SEED = 20480
const PLAY_MS = 60_000
/** One and a half frames at 60 frames per second: if one takes longer, at least one other was dropped. */
const LATE_MS = 25
const LISTED_FRAMES = 10

/** By the title of the game's card: the buttons to tap first, and the function that plays the game inside the page. */
const GAMES = {
  贪吃蛇: { choose: ['困难'], play: playSnake },
  飞机大战: { choose: ['困难', '开始游戏'], play: playAircraft },
}

/** Runs in the page before its own scripts: makes `Math.random` return the same numbers each time. */
function seedRandom(seed) {
  let state = seed
  // A linear congruential generator.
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
  let drawnCells = []
  let steeredCell
  CanvasRenderingContext2D.prototype.clearRect = function (...place) {
    drawnCells = []
    // After the whole frame has been drawn.
    queueMicrotask(() => steer(drawnCells))
    clearRect.apply(this, place)
  }
  CanvasRenderingContext2D.prototype.roundRect = function (x, y, ...shape) {
    const cell = this.canvas.clientWidth / SIZE
    // Squares have a margin of one pixel. Rounding makes all of them change cells halfway, whatever their direction.
    drawnCells.push([Math.round((x - 1) / cell), Math.round((y - 1) / cell)])
    roundRect.call(this, x, y, ...shape)
  }
  /** Counts the free cells that can be reached from `start`. */
  const measureRoom = (start, occupied) => {
    const seen = new Set([String(start)])
    const open = [start]
    while (open.length > 0) {
      const [x, y] = open.pop()
      for (const [dx, dy] of Object.values(STEPS)) {
        const next = [x + dx, y + dy]
        if (isOutside(next) || occupied.has(String(next)) || seen.has(String(next))) continue
        seen.add(String(next))
        open.push(next)
      }
    }
    return seen.size
  }
  const isOutside = ([x, y]) => Math.min(x, y) < 0 || Math.max(x, y) >= SIZE
  /** The cells are in the order in which the game draws them. */
  function steer([food, head, ...body]) {
    // Decides the next turn once per cell, when the head is halfway into it.
    if (!head || String(head) === steeredCell) return
    steeredCell = String(head)
    // The last cell will be free, as the snake moves on.
    const occupied = new Set(body.slice(0, -1).map(String))
    const moves = Object.entries(STEPS)
      .map(([key, [dx, dy]]) => ({ key, cell: [head[0] + dx, head[1] + dy] }))
      .filter(({ cell }) => !isOutside(cell) && !occupied.has(String(cell)))
      .map(({ key, cell }) => ({
        key,
        room: measureRoom(cell, occupied),
        distance: Math.abs(cell[0] - food[0]) + Math.abs(cell[1] - food[1]),
      }))
    const [best] = moves.sort((a, b) => b.room - a.room || a.distance - b.distance)
    if (best) dispatchEvent(new KeyboardEvent('keydown', { key: best.key }))
  }
}

/** Runs in the page: flies from side to side. `SWEEP_MS` is about the time that this takes in one direction. */
function playAircraft() {
  const SWEEP_MS = 1200
  const press = (type, code) => dispatchEvent(new KeyboardEvent(type, { key: code, code }))
  let [pressedKey, otherKey] = ['ArrowLeft', 'ArrowRight']
  setInterval(() => {
    press('keyup', pressedKey)
    ;[pressedKey, otherKey] = [otherKey, pressedKey]
    press('keydown', pressedKey)
  }, SWEEP_MS)
}

/** Runs in the page: returns the time and duration of each frame. Taps the buttons that let the game go on. */
async function watchFrames(duration) {
  const CONTINUE_BUTTONS = ['太棒了！', '继续游戏', '再玩一次', '再来一局']
  const tapContinue = () => {
    const buttons = [...document.querySelectorAll('button')]
    buttons.findLast(({ textContent }) => CONTINUE_BUTTONS.includes(textContent.trim()))?.click()
  }
  const frames = []
  const tapping = setInterval(tapContinue, 1000)
  const nextFrame = () => new Promise((resolve) => requestAnimationFrame(resolve))
  const start = await nextFrame()
  for (let last = start; last - start < duration; ) {
    const time = await nextFrame()
    frames.push({ at: last - start, took: time - last })
    last = time
  }
  clearInterval(tapping)
  return frames
}

function report(title, frames) {
  const late = frames.filter(({ took }) => took > LATE_MS)
  const longest = late.toSorted((a, b) => b.took - a.took).slice(0, LISTED_FRAMES)
  console.log(`${title}: ${late.length} of ${frames.length} frames were late.`)
  for (const { at, took } of longest) console.log(`${took.toFixed(0).padStart(6)} ms at ${(at / 1000).toFixed(1)} s`)
}

const chosenGames = process.argv.slice(2)
for (const [title, { choose, play }] of Object.entries(GAMES)) {
  if (chosenGames.length > 0 && !chosenGames.includes(title)) continue
  const { page, nav, close } = await openBuiltApp()
  await page.addInitScript(seedRandom, SEED)
  await page.reload()
  await nav.getByText('休闲').click()
  await page.getByRole('button', { name: /^展开全部游戏/ }).click()
  await page.waitForLoadState('networkidle')
  await page.evaluate(play)
  await page.getByText(title, { exact: true }).click()
  for (const name of choose) await page.getByText(name, { exact: true }).click()
  const session = await page.context().newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN })
  report(title, await page.evaluate(watchFrames, PLAY_MS))
  await close()
}
