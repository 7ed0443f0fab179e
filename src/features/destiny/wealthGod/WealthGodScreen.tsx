import { type RefObject, useRef, useState } from 'react'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { Button } from '@/ui/buttons'
import { Modal } from '@/ui/Modal'
import { PageFooter, PageFrame, SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { Row, Rows, RowText } from '@/ui/rows'
import { ChartStage } from '../ChartStage'
import { WithBirth } from '../WithBirth'
import { CoinRain, useReceiveWealthRitual } from './CoinRain'
import { MoneyBagIcon } from './MoneyBagIcon'
import { WealthOutlook } from './WealthOutlook'
import { getLifePalaceWealth } from './wealthOverview'
import { useWealthChart } from './wealthQuestions'
import { WEALTH_CAUTIONS } from './wealthTables'

type WealthGodScreenProps = { profile: UserProfile; onUpdateProfile: UpdateProfile; onBack: () => void }

export function WealthGodScreen({ profile, onUpdateProfile, onBack }: WealthGodScreenProps) {
  const coins = useRef<HTMLDivElement>(null)
  return (
    <PageFrame title="财运亨通" onBack={onBack} fill>
      <WithBirth profile={profile} onUpdateProfile={onUpdateProfile} subject="财运">
        {() => (
          <>
            <header className="grid justify-items-center py-8 text-center">
              <MoneyBagIcon />
              <h2 className="mt-4 font-display font-semibold text-figure">五路财神</h2>
              <p className="mt-2 text-small text-soft">根据您的命盘·专属财运指引</p>
              <p className="mt-4 font-display text-heading">「财源滚滚来，福运连连至」</p>
            </header>
            <Wealth profile={profile} coins={coins} />
            <PageFooter
              lines={[
                '以上内容基于传统命理文化娱乐参考，旨在帮助您建立积极的财富意识。',
                '理财有风险，投资需谨慎。请理性看待，切勿迷信。',
              ]}
            />
            <CoinRain layer={coins} />
          </>
        )}
      </WithBirth>
    </PageFrame>
  )
}

type WealthProps = { profile: UserProfile; coins: RefObject<HTMLDivElement | null> }

function Wealth({ profile, coins }: WealthProps) {
  const chart = useWealthChart(profile)
  const [isBlessed, setIsBlessed] = useState(false)
  const [showsBlessing, setShowsBlessing] = useState(false)
  const playReceiveWealthRitual = useReceiveWealthRitual(coins, () => {
    setIsBlessed(true)
    setShowsBlessing(true)
  })
  return (
    <>
      <ChartStage
        chart={chart}
        empty={{
          emblem: '财',
          heading: '还没有推算财运',
          text: '财运指数、财神方位与开运建议，由 AI 排出你的命宫后显示在这里。',
          ask: '推算财运',
        }}
        waiting={{ heading: '正在为您推算专属财运命盘...' }}
        failed={{ heading: '财运没有推算出来', retry: '重新推算' }}
      >
        {(answer) => <WealthOutlook profile={profile} chart={answer} asked={chart.asked} />}
      </ChartStage>

      <section className="mt-section">
        <SectionHead title="财运守护禁忌" />
        <Rows as="ul">
          {WEALTH_CAUTIONS.map(({ title, desc }) => (
            <Row as="li" key={title} className="items-baseline">
              <b className="font-display text-cinnabar text-heading" aria-hidden>
                !
              </b>
              <RowText>
                {title}
                <span className="mt-1 block text-small text-soft">{desc}</span>
              </RowText>
            </Row>
          ))}
        </Rows>
      </section>

      <section className="mt-section text-center">
        <Button id="worship-caishen-btn" kind="primary" className="w-full" onClick={playReceiveWealthRitual}>
          🙏 喜迎财神 🙏
        </Button>
        <p className="mt-3 text-faint text-label">点击迎接今日财运，开启财富能量</p>
        {isBlessed && (
          <p className="mt-2 text-gold text-small" role="status">
            ✓ 今日已迎接财神，财运能量已激活
          </p>
        )}
      </section>
      {showsBlessing && (
        <Blessing
          direction={chart.answer && getLifePalaceWealth(chart.answer).direction.dir}
          onClose={() => setShowsBlessing(false)}
        />
      )}
    </>
  )
}

const Blessing = ({ direction, onClose }: { direction: string | undefined; onClose: () => void }) => (
  <Modal title="财神到！" kind="dialog" onClose={onClose} footer={<Button onClick={onClose}>收下福气</Button>}>
    <div className="grid justify-items-center gap-1 pt-2 text-center">
      <span className="mb-3 text-display" aria-hidden>
        🧧
      </span>
      <p>您已诚心迎接财神</p>
      <p>今日财运能量已激活</p>
      {direction && <p>记得向{direction}鞠躬三次</p>}
      <Panel kind="festive" className="mt-4 w-full text-center font-display text-gold text-heading">
        <p>正财偏财皆如意</p>
        <p>金银财宝满乾坤</p>
      </Panel>
    </div>
  </Modal>
)
