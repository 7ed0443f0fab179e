import { TriangleAlert } from 'lucide-react'
import type { MercuryRetrogradeReport } from '@/services/prompts/astrology'
import { Bullets } from '@/ui/Bullets'
import { Chips } from '@/ui/measures'
import { NamedText } from '@/ui/NamedText'
import { SectionHead } from '@/ui/PageFrame'

const LEVELS = [1, 2, 3]

/** The AI report on a Mercury retrograde. */
export const MercuryWarning = ({
  period,
  signTransition,
  impactLevel = 0,
  aspects = [],
  impacts = [],
  affectedZodiacs = [],
  summary,
}: MercuryRetrogradeReport) => (
  <section className="mt-section">
    <SectionHead title="水星逆行 · 警示" subtitle="Mercury Retrograde Warning" />
    <dl className="grid gap-5">
      <div className="grid grid-cols-2 gap-4 large-text:grid-cols-1">
        {period && <NamedText name="水逆周期">{period}</NamedText>}
        <NamedText name="影响程度">
          <span className="flex gap-1.5" role="img" aria-label={`${impactLevel} / 3`}>
            {LEVELS.map((level) => (
              <TriangleAlert
                key={level}
                size={18}
                className={level <= impactLevel ? 'text-ochre' : 'text-line-strong'}
                aria-hidden
              />
            ))}
          </span>
        </NamedText>
      </div>
      {(signTransition || aspects.length > 0) && (
        <NamedText name="路径及相位">
          {signTransition}
          <Chips words={aspects} wraps className="mt-2" />
        </NamedText>
      )}
      {impacts.length > 0 && (
        <NamedText name="重点影响">
          <Bullets lines={impacts} />
        </NamedText>
      )}
      {affectedZodiacs.length > 0 && (
        <NamedText name="受灾星座">
          <Chips words={affectedZodiacs} wraps className="mt-2" />
        </NamedText>
      )}
    </dl>
    {summary && (
      <p className="mt-5">
        <span className="text-soft">AI 应对建议：</span>
        {summary}
      </p>
    )}
  </section>
)
