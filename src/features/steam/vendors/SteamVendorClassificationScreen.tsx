import { Download, RefreshCw } from 'lucide-react'
import { type ReactNode, useMemo, useState } from 'react'
import { saveCsvFile } from '@/platform/csvFiles'
import { isNativeShell } from '@/platform/shell'
import { describeFailure } from '@/services/failures'
import { SERVICE_URLS } from '@/services/serviceUrls'
import { Button, Buttons } from '@/ui/buttons'
import { Facts } from '@/ui/Facts'
import { SelectField } from '@/ui/fields'
import { useAsyncAction } from '@/ui/hooks/useAsyncAction'
import { toast } from '@/ui/notices'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { LongRows, Row } from '@/ui/rows'
import { SearchField } from '@/ui/SearchField'
import { ErrorLine } from '@/ui/states'
import { formatDateTimeZh } from '@/utils/days'
import { VendorCookies } from './VendorCookies'
import {
  cacheVendorGames,
  countGenres,
  formatVendorGamesCsv,
  getExportName,
  MAX_GENRES,
  NO_GENRE,
  readVendorCache,
  searchVendorGames,
  type VendorGame,
} from './vendorGames'
import { fetchVendorGames, getStatsPattern } from './vendorRequests'
import { VENDORS, type Vendor } from './vendors'

const VENDOR_OPTIONS = VENDORS.map(({ id, name, tier }) => ({
  value: id,
  label: `${tier === 'core' ? '★' : '☆'} ${name}`,
}))

const MAX_SHOWN_GAMES = 300

/** A list of games and the publisher that it was fetched for. */
type Catalogue = { vendor: Vendor; games: readonly VendorGame[] }

/** The games that a publisher has released on Steam, with statistics by genre. */
export function SteamVendorClassificationScreen({ onBack }: { onBack: () => void }) {
  const [vendor, setVendor] = useState(VENDORS[0]!)
  const [catalogue, setCatalogue] = useState<Catalogue>()
  const [search, setSearch] = useState('')
  const { once, isRunning: isFetching } = useAsyncAction()
  const [status, setStatus] = useState('请选择供应商并抓取数据')
  const [problem, setProblem] = useState('')

  const showCacheOrError = (error: unknown) => {
    const cached = readVendorCache(vendor)
    if (cached) {
      const { games, updatedAt } = cached
      setCatalogue({ vendor, games })
      setStatus(`已读取本地缓存 (${games.length} 款)，更新时间 ${formatDateTimeZh(new Date(updatedAt))}`)
      return
    }
    setProblem(describeFailure(error, (error instanceof Error && error.message) || '抓取失败'))
    setStatus('抓取失败，且本地没有可用缓存')
  }
  const fetchGames = async () => {
    setProblem('')
    setStatus(`正在抓取 ${vendor.name} 的 SteamSpy 数据...`)
    try {
      const { games, usedCookies } = await fetchVendorGames(vendor)
      setCatalogue({ vendor, games })
      cacheVendorGames(vendor, games)
      setStatus(`抓取成功：${games.length} 款游戏${usedCookies ? '（已使用 cookie）' : ''}`)
    } catch (error) {
      showCacheOrError(error)
    }
  }
  return (
    <PageFrame title="供应商游戏分类" subtitle="Steam Vendor Classifier" onBack={onBack}>
      <div className="mt-5">
        <SelectField
          label="供应商"
          value={vendor.id}
          options={VENDOR_OPTIONS}
          onChange={(id) => setVendor(VENDORS.find((other) => other.id === id)!)}
        />
      </div>
      <Buttons className="mt-5">
        <Button kind="primary" icon={RefreshCw} busy={isFetching} onClick={() => once(fetchGames)}>
          抓取
        </Button>
        <Button icon={Download} disabled={!catalogue} onClick={() => catalogue && exportCatalogue(catalogue)}>
          导出 CSV
        </Button>
      </Buttons>
      <p className="mt-3 break-all text-faint text-label">
        接口: {getStatsPattern()}
        {'{dev_name}'}
      </p>
      <p className="flex flex-wrap gap-x-5 text-small">
        {vendor.steamDbLinks.map((address) => (
          <OutsideLink key={address} address={address}>
            SteamDB 参考
          </OutsideLink>
        ))}
      </p>
      {isNativeShell() && <VendorCookies />}
      <div className="mt-4">
        <SearchField name="搜索游戏" placeholder="按名称 / 类型 / 开发商搜索..." value={search} onChange={setSearch} />
      </div>
      <p role="status" className="mt-4 text-small text-soft">
        {status}
      </p>
      <ErrorLine text={problem} className="mt-2" />
      {catalogue && <CatalogueView catalogue={catalogue} search={search} />}
    </PageFrame>
  )
}

async function exportCatalogue({ vendor, games }: Catalogue) {
  try {
    await saveCsvFile(getExportName(vendor), formatVendorGamesCsv(games))
  } catch (error) {
    toast(describeFailure(error, '导出失败'), { tone: 'warning' })
  }
}

const OutsideLink = ({ address, children }: { address: string; children: ReactNode }) => (
  <a
    href={address}
    target="_blank"
    rel="noopener noreferrer"
    className="inline-flex min-h-11 items-center underline decoration-line-strong underline-offset-4"
  >
    {children}
  </a>
)

type CatalogueViewProps = { catalogue: Catalogue; search: string }

function CatalogueView({ catalogue: { vendor, games }, search }: CatalogueViewProps) {
  const found = useMemo(() => searchVendorGames(games, search), [games, search])
  const genres = useMemo(() => countGenres(found), [found])
  return (
    <>
      <Facts
        className="mt-6"
        facts={[
          { name: '游戏总数', value: games.length },
          { name: '筛选结果', value: found.length },
          { name: '主要分类数', value: genres.length },
        ]}
      />
      {genres.length > 0 && (
        <section className="mt-section">
          <SectionHead title={`分类统计 (Top ${MAX_GENRES})`} subtitle={vendor.name} />
          <dl className="grid grid-cols-2 gap-x-6 large-text:grid-cols-1">
            {genres.map(([genre, count]) => (
              <div key={genre} className="flex justify-between gap-3 border-line border-b py-2.5 text-small">
                <dt className="min-w-0 break-words">{genre}</dt>
                <dd className="nums text-soft">{count}</dd>
              </div>
            ))}
          </dl>
        </section>
      )}
      {found.length > 0 && (
        <section className="mt-section">
          <SectionHead title="游戏清单" subtitle={vendor.name} />
          <LongRows
            items={found.slice(0, MAX_SHOWN_GAMES)}
            draw={(game) => <VendorGameRow key={game.appid} game={game} />}
          />
          {found.length > MAX_SHOWN_GAMES && (
            <p className="mt-4 text-faint text-label">{`已展示前 ${MAX_SHOWN_GAMES} 条，导出 CSV 可查看完整数据。`}</p>
          )}
        </section>
      )}
    </>
  )
}

const VendorGameRow = ({ game: { appid, name, genre, publisher, developer } }: { game: VendorGame }) => (
  <Row as="li" className="items-start">
    <div className="min-w-0 flex-[1_1_calc(9em*var(--text-zoom))] py-2.5">
      <p className="break-words">{name}</p>
      <p className="mt-1 break-words text-faint text-label">
        类型: {genre || NO_GENRE} | 发行: {publisher || '-'} | 开发: {developer || '-'}
      </p>
    </div>
    <span className="nums text-label text-soft">
      <OutsideLink address={`${SERVICE_URLS.steamStore}/app/${appid}`}>{`App ${appid}`}</OutsideLink>
    </span>
  </Row>
)
