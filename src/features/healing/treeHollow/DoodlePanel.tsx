import { type PointerEvent, useEffect, useImperativeHandle, useRef, useState } from 'react'
import { Button } from '@/ui/buttons'
import { offerUndo } from '@/ui/deletion'
import { ChoiceGroup, SliderField } from '@/ui/fields'
import { useCanvas } from '@/ui/hooks/useCanvas'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'
import { useStored } from '@/ui/hooks/useStored'
import { Modal } from '@/ui/Modal'
import { alertDialog, toast } from '@/ui/notices'
import { drawStroke, getFittingScale, type Stroke, saveDoodle, savedDoodles, strokesOnSurface } from './doodles'
import { SavedDoodles } from './SavedDoodles'

const COLOURS = [
  { value: '#e2e8f0', name: '月白' },
  { value: '#fbbf24', name: '暖黄' },
  { value: '#60a5fa', name: '天蓝' },
  { value: '#f472b6', name: '粉红' },
  { value: '#34d399', name: '青绿' },
]
const WIDTH_RANGE = [2, 10] as const
const chosenPen = createDraft({ colour: COLOURS[0]!.value, width: 4 })

/** Lets the user draw their mood with a finger, and save the drawing. */
export function DoodlePanel({ onClose }: { onClose: () => void }) {
  const { draft: pen, edit } = useDraft(chosenPen)
  const strokes = useStored(strokesOnSurface)
  const saved = useStored(savedDoodles)
  const [showsSaved, setShowsSaved] = useState(false)
  const canvas = useRef<HTMLCanvasElement>(null)
  const isEmpty = strokes.length === 0

  const clear = () => {
    void strokesOnSurface.write([])
    offerUndo('已清空', () => void strokesOnSurface.change((later) => [...strokes, ...later]))
  }
  const save = async () => {
    if (await saveDoodle(canvas.current!.toDataURL('image/png'))) return toast('涂鸦已保存')
    console.warn('Failed to save doodle')
    void alertDialog('保存失败，请稍后再试')
  }
  return (
    <Modal
      title="心情涂鸦"
      kind="page"
      onClose={onClose}
      footer={
        <>
          <Button disabled={isEmpty} onClick={clear}>
            清空
          </Button>
          <Button kind="primary" disabled={isEmpty} onClick={save}>
            保存
          </Button>
        </>
      }
    >
      <div className="flex h-full min-h-96 flex-col gap-4">
        <div className="flex min-h-touch flex-wrap items-center justify-between gap-x-4">
          <p className="text-small text-soft">随手画下你的情绪</p>
          {saved.length > 0 && (
            <Button kind="link" onClick={() => setShowsSaved(true)}>
              已保存 {saved.length} 张
            </Button>
          )}
        </div>
        <DrawingSurface ref={canvas} strokes={strokes} pen={pen} />
        <ChoiceGroup
          label="颜色"
          className="grid-cols-5"
          value={pen.colour}
          options={COLOURS.map(({ value, name }) => ({
            value,
            label: (
              <span
                role="img"
                aria-label={name}
                className="size-[20px] flex-none rounded-full"
                style={{ backgroundColor: value }}
              />
            ),
          }))}
          onChange={(colour) => edit({ colour })}
        />
        <SliderField label="粗细" range={WIDTH_RANGE} value={pen.width} onChange={(width) => edit({ width })} />
      </div>
      {showsSaved && <SavedDoodles doodles={saved} onClose={() => setShowsSaved(false)} />}
    </Modal>
  )
}

type DrawingSurfaceProps = {
  ref: React.RefObject<HTMLCanvasElement | null>
  strokes: readonly Stroke[]
  pen: Pick<Stroke, 'colour' | 'width'>
}

function DrawingSurface({ ref, strokes, pen }: DrawingSurfaceProps) {
  const scale = useRef(1)
  /** Unfinished strokes by pointer id, as a thumb that rests on the edge must not block another finger. */
  const unfinishedStrokes = useRef(new Map<number, Stroke>())
  const { ref: canvas, draw } = useCanvas((context, width, height) => {
    const shown = [...strokes, ...unfinishedStrokes.current.values()]
    scale.current = getFittingScale(shown, width, height)
    // Also applies to everything that `extend` draws later.
    context.scale(scale.current, scale.current)
    for (const stroke of shown) drawStroke(context, stroke)
  })
  // `DoodlePanel` reads the image from the canvas to save it.
  useImperativeHandle(ref, () => canvas.current!)
  // biome-ignore lint/correctness/useExhaustiveDependencies: draws new strokes; `draw` itself changes on each render.
  useEffect(() => void draw(), [strokes])

  const end = ({ pointerId }: PointerEvent) => {
    const stroke = unfinishedStrokes.current.get(pointerId)
    unfinishedStrokes.current.delete(pointerId)
    if (stroke) void strokesOnSurface.change((others) => [...others, stroke])
  }
  const extend = (event: PointerEvent) => {
    const { offsetX, offsetY } = event.nativeEvent
    const stroke = unfinishedStrokes.current.get(event.pointerId)
    if (!stroke) return
    const { clientWidth, clientHeight } = canvas.current!
    const isOutside = offsetX < 0 || offsetY < 0 || offsetX > clientWidth || offsetY > clientHeight
    if (isOutside) return end(event)
    stroke.points.push([offsetX / scale.current, offsetY / scale.current])
    drawStroke(canvas.current!.getContext('2d')!, { ...stroke, points: stroke.points.slice(-2) })
  }
  const begin = (event: PointerEvent) => {
    if (event.button !== 0) return
    canvas.current!.setPointerCapture(event.pointerId)
    unfinishedStrokes.current.set(event.pointerId, { colour: pen.colour, width: pen.width / scale.current, points: [] })
    extend(event)
  }
  return (
    <canvas
      ref={canvas}
      role="img"
      aria-label="画布"
      className="min-h-0 w-full flex-1 touch-none rounded-panel border border-line-strong"
      onPointerDown={begin}
      onPointerMove={extend}
      onPointerUp={end}
      onPointerCancel={end}
      onLostPointerCapture={end}
    />
  )
}
