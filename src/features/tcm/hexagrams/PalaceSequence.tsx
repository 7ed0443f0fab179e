import { HexagramFigure } from '@/ui/HexagramFigure'
import { SectionHead } from '@/ui/PageFrame'
import { PALACE_HEXAGRAMS, type PalaceHexagram } from './palaceHexagrams'

/** The 64 hexagrams as 36 figures: turned upside down, 28 of these become another hexagram. */
export const PalaceSequence = () => (
  <>
    <section className="mt-6">
      <SectionHead title="36宫卦序" />
      <p className="mb-4 text-small text-soft">
        卦序依据《皇极经世》的易学体系。作者北宋邵雍在书中说，六十四卦里正看倒看都一样的有 8 卦，倒过来变成另一卦的有 28
        对，合起来正是 36。
      </p>
      <ol className="grid grid-cols-3 border-line border-b large-text:grid-cols-2">
        {PALACE_HEXAGRAMS.map((hexagram) => (
          <Palace key={hexagram.id} hexagram={hexagram} />
        ))}
      </ol>
    </section>
    <section className="mt-section">
      <SectionHead title="卦序说明" />
      <ul className="grid gap-1.5 text-small text-soft">
        <li>
          • <b className="text-gold">皆</b>：单卦自宫，无反对之卦
        </li>
        {/* 反转 refers to the order of the yin and yang lines: the figure is turned upside down. */}
        <li>
          • <b className="text-paper">反覆</b>：两卦互为反对，阴阳反转
        </li>
        <li>• 上经18宫：乾至离卦</li>
        <li>• 下经18宫：咸至未济卦</li>
      </ul>
    </section>
  </>
)

const Palace = ({ hexagram }: { hexagram: PalaceHexagram }) => (
  <li
    className={`flex items-center gap-2.5 border-line border-t py-3 ${hexagram.type === '皆' ? 'text-gold' : 'text-soft'}`}
  >
    <HexagramFigure lines={hexagram.lines} />
    <span>
      <span className={`block font-display font-semibold ${hexagram.pair ? 'text-paper' : ''}`}>{hexagram.name}</span>
      <span className="block text-label">{hexagram.pair ? `↔ ${hexagram.pair}` : hexagram.type}</span>
    </span>
  </li>
)
