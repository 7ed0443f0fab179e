import { ExternalLink } from 'lucide-react'
import type { ReactNode } from 'react'
import { AfterFirstPaint } from '@/ui/AfterFirstPaint'
import { Chip, Chips } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { Row, Rows, RowText } from '@/ui/rows'
import type { Tint } from '@/ui/tint'
import { CANCER_FAVOR_GROUPS, CANCER_REDUCE_ITEMS, HEALTHY_DIET_REFERENCES } from './cancerAwareDiet'

/** Eating habits that lower the risk of cancer in the long run, and the sources behind them. */
export const HealthyDietScreen = ({ onBack }: { onBack: () => void }) => (
  <PageFrame title="健康饮食" subtitle="Cancer Risk Aware Eating" onBack={onBack} actions={<Chip>循证整理</Chip>}>
    <Panel as="section" kind="line" className="mt-6">
      <h2 className="text-label text-faint">说明</h2>
      <p className="mt-1 text-small text-soft">
        以下内容用于日常饮食优化，目标是帮助你降低长期癌症相关风险，不替代医生诊断或个体化治疗方案。
      </p>
    </Panel>
    <section className="mt-section">
      <SectionHead title="建议优先的健康食物（抗癌友好）" />
      <Rows as="ul">
        {CANCER_FAVOR_GROUPS.map(({ id, name, foods, reason, evidence }) => (
          <Entry
            key={id}
            name={name}
            foods={foods}
            badge={evidence}
            tint={evidence === '较强证据' ? 'jade' : undefined}
          >
            <p>{reason}</p>
          </Entry>
        ))}
      </Rows>
    </section>
    <AfterFirstPaint>
      <section className="mt-section">
        <SectionHead title="建议减少的饮食习惯/食物类型" />
        <Rows as="ul">
          {CANCER_REDUCE_ITEMS.map(({ id, name, examples, riskNote, reduceTip, level }) => (
            <Entry
              key={id}
              name={name}
              foods={examples}
              badge={level}
              tint={level === '尽量避免' ? 'cinnabar' : 'ochre'}
            >
              <p>
                <span className="text-faint">风险提示：</span>
                {riskNote}
              </p>
              <p>
                <span className="text-faint">减量建议：</span>
                {reduceTip}
              </p>
            </Entry>
          ))}
        </Rows>
      </section>
      <section className="mt-section">
        <SectionHead title="参考来源" />
        <Rows as="ul">
          {HEALTHY_DIET_REFERENCES.map(({ label, url }) => (
            <li key={label}>
              {url ? (
                <Row as="a" href={url} target="_blank" rel="noopener noreferrer">
                  <RowText>{label}</RowText>
                  <ExternalLink size={16} className="text-faint" />
                </Row>
              ) : (
                <Row>
                  <RowText>{label}</RowText>
                </Row>
              )}
            </li>
          ))}
        </Rows>
      </section>
    </AfterFirstPaint>
  </PageFrame>
)

type EntryProps = { name: string; foods: readonly string[]; badge: string; tint: Tint | undefined; children: ReactNode }

const Entry = ({ name, foods, badge, tint, children }: EntryProps) => (
  <li className="py-5">
    <div className="flex flex-wrap items-center justify-between gap-x-3 gap-y-1">
      <h3 className="font-display font-semibold text-heading">{name}</h3>
      <Chip tint={tint}>{badge}</Chip>
    </div>
    <div className="mt-2 text-small text-soft">{children}</div>
    <Chips words={foods} line className="mt-3" />
  </li>
)
