import { useEffect } from 'react'
import { readLunarBirthday } from '@/services/profile/birthFacts'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { reportBadgeAction } from '@/services/windowEvents'
import { Chip } from '@/ui/measures'
import { PageFooter, PageFrame, SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { WithBirth } from '../WithBirth'
import { CHINESE_CONSTELLATIONS, type ChineseConstellation, findChineseConstellation } from './constellations'

type ChineseZodiacScreenProps = { profile: UserProfile; onUpdateProfile: UpdateProfile; onBack: () => void }

export function ChineseZodiacScreen({ profile, onUpdateProfile, onBack }: ChineseZodiacScreenProps) {
  useEffect(() => void reportBadgeAction('visit_chinese_zodiac'), [])
  const birth = findBirthConstellation(profile.birthday)
  return (
    <PageFrame title="中式十二星座" subtitle="Traditional Chinese Zodiac" onBack={onBack}>
      <WithBirth profile={profile} onUpdateProfile={onUpdateProfile} subject="星次" dateOnly>
        {() => birth && <OwnConstellation {...birth} />}
      </WithBirth>
      <ConstellationTable own={birth?.constellation} />
      <PageFooter lines={['注：日期均为阴历（农历）近似区间', 'Powered by Solvane']} />
    </PageFrame>
  )
}

function findBirthConstellation(birthday: string) {
  const lunar = readLunarBirthday(birthday)
  const constellation = lunar && findChineseConstellation(lunar.lunarMonth, lunar.lunarDay)
  return constellation && { constellation, lunarDate: lunar.lunarMonthStr + lunar.lunarDayStr }
}

/** A sign's symbol as a drawing in the page's own colour, which many phones would else show as a coloured picture. */
const SignSymbol = ({ children }: { children: string }) => (
  <span aria-hidden className="w-[1.25em] flex-none text-center text-title [font-variant-emoji:text]">
    {children}
  </span>
)

type OwnConstellationProps = { constellation: ChineseConstellation; lunarDate: string }

const OwnConstellation = ({ constellation, lunarDate }: OwnConstellationProps) => (
  <section className="mt-6">
    <div className="flex flex-wrap items-end gap-x-5 gap-y-3">
      <h2 className="font-display font-semibold text-day text-gold">{constellation.name}</h2>
      <span className="pb-1">
        <Chip tint="gold">我的星次</Chip>
      </span>
      <span aria-hidden className="ml-auto text-display text-soft [font-variant-emoji:text]">
        {constellation.symbol}
      </span>
    </div>
    <p className="mt-3 text-small text-soft">农历 {lunarDate} 生</p>
    <div className="mt-8">
      <SectionHead title="人格魅力" />
      <p className="verse">{constellation.charm}</p>
    </div>
    <div className="mt-8">
      <SectionHead title="性格特点" />
      <p>{constellation.traits}</p>
    </div>
    <p className="mt-4 text-faint text-label">对应西方星座：{constellation.westernZodiac}</p>
  </section>
)

const formatRange = ({ lunarStart, lunarEnd }: ChineseConstellation) =>
  `阴历 ${[lunarStart, lunarEnd].map((day) => day.replace('-', '/')).join(' - ')}`

const ConstellationTable = ({ own }: { own: ChineseConstellation | undefined }) => (
  <section className="mt-section">
    <SectionHead title="星次对照表" />
    <Rows as="ul">
      {CHINESE_CONSTELLATIONS.map((constellation) => {
        const isOwn = constellation === own
        return (
          <Row as="li" key={constellation.id} aria-current={isOwn || undefined} className={isOwn ? 'text-gold' : ''}>
            <SignSymbol>{constellation.symbol}</SignSymbol>
            <RowText note={formatRange(constellation)}>
              <span className="font-display text-heading">{constellation.name}</span>
            </RowText>
            <span className={`text-small ${isOwn ? '' : 'text-soft'}`}>{constellation.westernZodiac}</span>
          </Row>
        )
      })}
    </Rows>
  </section>
)
