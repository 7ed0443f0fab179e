import { useState } from 'react'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { getTrigramLines, type Trigram } from '@/services/catalogue/hexagrams'
import { bringIntoView } from '@/ui/bringIntoView'
import { Button } from '@/ui/buttons'
import { ChoiceGroup, Form, NumberField } from '@/ui/fields'
import { HexagramFigure } from '@/ui/HexagramFigure'
import { alertDialog } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { Spoken } from '@/ui/Spoken'
import { createId } from '@/utils/ids'
import { CastReading } from '../CastReading'
import { Explanations } from './Explanations'
import { castMeihua, describeMeihua, getClockNumbers, type MeihuaCast, parseNumbers } from './meihua'
import { requestIChingReading } from './requestIChingReading'

type Method = 'NUMBERS' | 'TIME' | 'OBSERVATION'

const METHODS: readonly { value: Method; name: string; hint: string; explanation: string }[] = [
  { value: 'NUMBERS', name: '数字起卦', hint: '输入三个数字', explanation: '输入任意三个数字，转化为卦象。' },
  { value: 'TIME', name: '时间起卦', hint: '当前时间起卦', explanation: '以年月日时为数，计算卦象。' },
  { value: 'OBSERVATION', name: '外应起卦', hint: '观物取象', explanation: '观物取象，以所见所闻起卦。' },
]

const NO_NUMBERS = ['', '', ''] as const

/** Plum blossom divination: casts a hexagram from three numbers or from the current time. */
export function MeihuaTab() {
  const [method, setMethod] = useState<Method>('NUMBERS')
  const [texts, setTexts] = useState<readonly string[]>(NO_NUMBERS)
  const [shown, setShown] = useState<{ id: string; cast: MeihuaCast }>()
  const castHexagram = () => {
    // 外应起卦 has no input, and casts like 时间起卦.
    const numbers = method === 'NUMBERS' ? parseNumbers(texts) : getClockNumbers(new Date())
    if (!numbers) {
      void alertDialog('请输入完整的三个数字')
      return
    }
    setShown({ id: createId(), cast: castMeihua(numbers) })
  }
  const reset = () => {
    setShown(undefined)
    setTexts(NO_NUMBERS)
  }
  return (
    <>
      <section className="mt-8">
        <SectionHead title="选择起卦方法">
          {shown && (
            <Button kind="link" onClick={reset}>
              重新起卦
            </Button>
          )}
        </SectionHead>
        {shown ? (
          <MeihuaResult key={shown.id} {...shown} />
        ) : (
          <Form onSubmit={castHexagram}>
            <ChoiceGroup
              label="起卦方法"
              className="grid-cols-3 large-text:grid-cols-1"
              value={method}
              onChange={setMethod}
              options={METHODS.map(({ value, name, hint }) => ({
                value,
                label: (
                  <span>
                    {name}
                    <small className="block text-faint text-micro">{hint}</small>
                  </span>
                ),
              }))}
            />
            {method === 'NUMBERS' && (
              <div>
                <p className="text-small text-soft">请输入三个数字 (1-100)</p>
                <div className="my-3 grid grid-cols-3 gap-4">
                  {['上卦', '下卦', '动爻'].map((label, index) => (
                    <NumberField
                      key={label}
                      label={label}
                      inputMode="numeric"
                      placeholder={`数字${index + 1}`}
                      value={texts[index]!}
                      onChange={(text) => setTexts(texts.with(index, text))}
                    />
                  ))}
                </div>
                <p className="text-faint text-label">三个数字分别对应：上卦、下卦、动爻</p>
              </div>
            )}
            <Button type="submit" kind="primary">
              开始起卦
            </Button>
          </Form>
        )}
      </section>
      {!shown && (
        <Explanations title="梅花易数简介" texts={METHODS.map(({ name, explanation }) => [`${name}：`, explanation])} />
      )}
    </>
  )
}

function MeihuaResult({ id, cast }: { id: string; cast: MeihuaCast }) {
  const { upper, lower, changingYao } = cast
  const reading = useAiAnswer({
    id: `meihua:${id}`,
    ask: () => requestIChingReading('梅花易数', describeMeihua(cast)),
    asked: true,
  })
  return (
    <>
      <Spoken text={`${nameTrigram('上卦', upper)}${nameTrigram('下卦', lower)}动爻位置 第 ${changingYao} 爻`}>
        <div ref={bringIntoView} className="flex scroll-mt-20 items-center justify-center gap-8 py-4">
          <HexagramFigure lines={[lower, upper].flatMap(getTrigramLines)} marked={changingYao - 1} size={144} />
          <div className="grid gap-8">
            <TrigramName place="上卦" trigram={upper} />
            <TrigramName place="下卦" trigram={lower} />
          </div>
        </div>
        <p className="mt-4 text-center text-small text-soft">
          动爻位置 <span className="nums text-gold">{`第 ${changingYao} 爻`}</span>
        </p>
      </Spoken>
      <div className="mt-8">
        <CastReading title="AI 禅意解读" reading={reading} local="" waiting="正在窥探天机，请稍候...">
          {reading.status !== 'waiting' && (
            <p className="mt-4 text-faint text-label">提示：卦象仅供参考，命运掌握在自己手中</p>
          )}
        </CastReading>
      </div>
    </>
  )
}

const nameTrigram = (place: string, { name, nature }: Trigram) => `${place}：${name}（${nature}），`

const TrigramName = ({ place, trigram }: { place: string; trigram: Trigram }) => (
  <p>
    <span className="block text-faint text-label">{`${place}：`}</span>
    <span className="font-display text-title">{trigram.name}</span>
    <span className="text-soft">{`（${trigram.nature}）`}</span>
  </p>
)
