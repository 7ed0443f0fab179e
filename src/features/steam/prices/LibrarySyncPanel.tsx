import { Download, FileUp } from 'lucide-react'
import type { ReactNode } from 'react'
import { pickFile } from '@/platform/files'
import { SERVICE_URLS } from '@/services/serviceUrls'
import { Button, Buttons } from '@/ui/buttons'
import { ChoiceGroup, TextArea } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { Bar } from '@/ui/measures'
import { ErrorLine, WaitingLine } from '@/ui/states'
import type { LibrarySync, LibrarySyncState, SyncMode } from './librarySync'

const MODES: readonly { value: SyncMode; label: string }[] = [
  { value: 'json', label: 'JSON 数据 (推荐)' },
  { value: 'html', label: '网页源码 (备用)' },
]

/** Imports the user's library: fetched from Steam, pasted, or from a file. */
export function LibrarySyncPanel({ sync }: { sync: LibrarySync }) {
  const state = useStored(sync.state)
  const { mode, busy, pasted, error } = state
  const pickAndImport = async () => sync.importLibraryFile(await pickFile('.json,.html,.htm,.txt'))
  return (
    <section className="mt-5 border-line border-y py-5" aria-label="同步设置">
      <ChoiceGroup
        label="数据来源"
        value={mode}
        options={MODES}
        onChange={sync.choose}
        className="grid-cols-2 *:px-1"
      />
      {mode === 'json' ? <JsonSteps /> : <SourceSteps />}
      <div className="mt-5 grid grid-cols-2 gap-3 large-text:grid-cols-1">
        {mode === 'json' ? (
          <ButtonWithNote note="从 Steam API 读取">
            <Button icon={Download} busy={busy} onClick={() => void sync.fetchUserdataAndSync()}>
              直接获取
            </Button>
          </ButtonWithNote>
        ) : (
          <p className="self-center text-small text-soft">
            异步解析
            <span className="block text-faint text-label">后台运行不影响性能</span>
          </p>
        )}
        <ButtonWithNote note="支持 JSON/HTML">
          <Button icon={FileUp} disabled={busy} onClick={() => void pickAndImport()}>
            导入文件
          </Button>
        </ButtonWithNote>
      </div>
      <div className="mt-5">
        {busy ? (
          <Progress state={state} />
        ) : (
          <TextArea
            label="粘贴的内容"
            rows={4}
            spellCheck={false}
            placeholder={mode === 'json' ? '粘贴 userdata JSON 内容...' : '粘贴网页源代码...'}
            value={pasted}
            onChange={sync.paste}
          />
        )}
      </div>
      <ErrorLine text={error} className="mt-3" />
      <Buttons className="mt-5">
        <Button onClick={sync.cancel}>取消</Button>
        <Button kind="primary" busy={busy} disabled={!pasted.trim()} onClick={() => void sync.importLibraryText()}>
          {busy ? '同步中...' : '立即提取粘贴内容'}
        </Button>
      </Buttons>
    </section>
  )
}

const ButtonWithNote = ({ note, children }: { note: string; children: ReactNode }) => (
  <div className="flex flex-col gap-1 text-center">
    {children}
    <span className="text-faint text-label">{note}</span>
  </div>
)

const Steps = ({ title, steps }: { title: string; steps: readonly ReactNode[] }) => (
  <div className="mt-4 text-small text-soft">
    <p>{title}</p>
    <ol className="mt-2 list-decimal space-y-1 pl-5">
      {steps.map((step, index) => (
        <li key={index}>{step}</li>
      ))}
    </ol>
  </div>
)

const SteamLink = ({ address, children }: { address: string; children: string }) => (
  <a href={address} target="_blank" rel="noopener noreferrer" className="text-paper underline underline-offset-4">
    {children}
  </a>
)

const JsonSteps = () => (
  <Steps
    title="直接获取或导入 Steam 提供的 JSON 数据文件："
    steps={[
      '点击下方「直接获取」按钮（需已登录 Steam 网页版）',
      <>
        或点击 <SteamLink address={`${SERVICE_URLS.steamStore}/dynamicstore/userdata/`}>此链接</SteamLink>
        ，复制页面全部内容并粘贴到下方
      </>,
      '或导入已下载的 userdata.json 文件',
    ]}
  />
)

const SourceSteps = () => (
  <Steps
    title="通过 Steam 个人资料页源码同步："
    steps={[
      <>
        访问：<SteamLink address={`${SERVICE_URLS.steamCommunity}/my/games/?tab=all`}>我的游戏列表</SteamLink>
      </>,
      '右键点击页面，选择「查看网页源代码」',
      '全选 (Ctrl+A) 并复制内容粘贴到下方',
    ]}
  />
)

function Progress({ state: { progress, parsing } }: { state: LibrarySyncState }) {
  const preparation = parsing ? '正在解析源代码 (0%)' : '正在准备处理...'
  const work = progress !== undefined ? `正在同步数据库 (${progress}%)` : preparation
  return (
    <div className="grid min-h-28 content-center gap-3">
      <WaitingLine text={work} />
      <p className="text-faint text-label">请勿关闭页面，这可能需要一点时间</p>
      {progress !== undefined && <Bar percent={progress} tint="jade" label="同步进度" />}
    </div>
  )
}
