import { Chips } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import type { MayaBirth } from '../birthReading'
import { getSealBackground } from '../MayaHeader'
import type { MayaReading } from '../useMayaReading'
import { AskButton, MayaPanel } from './MayaPanel'

type TotemTabProps = { birth: MayaBirth; reading: MayaReading; onAsk: () => void }

export const TotemTab = ({ birth, reading, onAsk }: TotemTabProps) => (
  <>
    <section className="mt-8">
      <SectionHead title="主图腾解读" />
      <p className="verse">{birth.description}</p>
      <Chips words={birth.traits} className="mt-4" />
    </section>
    <section className="mt-section">
      <SectionHead title="能量网络">{!birth.isExample && <AskButton reading={reading} onAsk={onAsk} />}</SectionHead>
      <Rows as="ul">
        {birth.network.map(({ type, seal, description }) => (
          <Row as="li" key={type}>
            <span
              aria-hidden
              className="grid size-[calc(3rem*var(--text-zoom))] flex-none place-items-center rounded-control text-title"
              style={getSealBackground(seal.gradient)}
            >
              {seal.icon}
            </span>
            <RowText note={description}>
              <span className="mr-3 text-label text-soft">{type}</span>
              <span className="font-display text-heading">{seal.name}</span>
            </RowText>
          </Row>
        ))}
      </Rows>
      {reading.hasContent && (
        <div className="mt-6">
          <MayaPanel title="AI解读" reading={reading} />
        </div>
      )}
    </section>
  </>
)
