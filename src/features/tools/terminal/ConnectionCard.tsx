import { RefreshCw, Settings2, Trash2 } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { isNativeShell } from '@/platform/shell'
import { Button, IconButton } from '@/ui/buttons'
import { EditorSheet } from '@/ui/EditorSheet'
import { TextField } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { Chip } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { TYPED_AS_IS } from '@/ui/SecretField'
import { ErrorLine } from '@/ui/states'
import type { Tint } from '@/ui/tint'
import { describeGateway, type GatewaySearch, type GatewayStatus } from './gateway'
import { isGatewayAddress } from './gatewaySshClient'
import { removeSavedConnection, type SavedConnection, savedConnections, withLogin } from './savedConnections'
import { DEFAULT_TERMINAL_CONFIG, type SshConnectionConfig } from './sshClient'
import type { Terminal, TerminalTab } from './terminal'

const STATUS_CHIPS: Readonly<Record<GatewayStatus, readonly [label: string, tint: Tint]>> = {
  ready: ['已就绪', 'jade'],
  creating: ['创建中', 'ochre'],
  error: ['创建失败', 'cinnabar'],
  idle: ['未创建', 'soft'],
}

type ConnectionCardProps = {
  tab: TerminalTab
  terminal: Terminal
  gateway: GatewaySearch
  onEdit: (connection: SshConnectionConfig) => void
}

export function ConnectionCard({ tab, terminal, gateway, onEdit }: ConnectionCardProps) {
  const isSsh = tab.type === 'ssh'
  return (
    <section className="mt-5">
      <SectionHead title={isSsh ? 'SSH 连接' : '本地终端'}>
        {isSsh && tab.status === 'connected' ? (
          <Button kind="link" onClick={() => terminal.disconnect(tab.id)}>
            断开
          </Button>
        ) : (
          <Button kind="link" onClick={() => onEdit({ ...tab.config })}>
            配置 SSH
          </Button>
        )}
      </SectionHead>
      {isNativeShell() ? (
        <p className="text-label text-soft">使用原生 SSH 插件直连，无需网关。</p>
      ) : (
        <GatewayState gateway={gateway} />
      )}
      <Row className="pb-0">
        <h3 className="flex-1 text-small text-soft">连接历史</h3>
        <Button kind="link" onClick={() => onEdit({ ...DEFAULT_TERMINAL_CONFIG })}>
          新建
        </Button>
      </Row>
      <SavedConnections
        onRemove={removeSavedConnection}
        actions={[
          ['载入', terminal.loadConnectionIntoTab],
          ['快速连接', terminal.quickConnect],
        ]}
      >
        <p className="text-label text-soft">暂无历史连接，点击“新建”添加。</p>
      </SavedConnections>
    </section>
  )
}

type SavedConnectionsProps = {
  actions: readonly (readonly [label: string, run: (connection: SshConnectionConfig) => void])[]
  onRemove?: (connection: SavedConnection) => void
  /** Shown if there are no saved connections. */
  children?: ReactNode
}

/** Lists the saved connections, with a button for each action. */
export function SavedConnections({ actions, onRemove, children }: SavedConnectionsProps) {
  const connections = useStored(savedConnections)
  if (connections.length === 0) return children
  return (
    <Rows as="ul">
      {connections.map((connection) => {
        const { id, name, host, port, username } = connection
        const title = name || `${host}:${port}`
        return (
          <Row as="li" key={id}>
            <RowText written note={`${username}@${host}:${port}`}>
              {title}
            </RowText>
            {actions.map(([label, run]) => (
              <Button
                kind="link"
                key={label}
                aria-label={`${label} ${title}`}
                onClick={() => run(withLogin(connection))}
              >
                {label}
              </Button>
            ))}
            {onRemove && (
              <IconButton
                icon={Trash2}
                size={18}
                label={`删除配置 ${title}`}
                className="at-edge"
                onClick={() => onRemove(connection)}
              />
            )}
          </Row>
        )
      })}
    </Rows>
  )
}

const LONGEST_SHOWN_URL = 50
/** The gateway that `npm run ssh-gateway` starts on this computer. */
const LOCAL_GATEWAY_URL = 'ws://127.0.0.1:3001'

function GatewayState({ gateway }: { gateway: GatewaySearch }) {
  const { status, url, error } = useStored(gateway)
  const [isEditing, setEditing] = useState(false)
  const [label, tint] = STATUS_CHIPS[status]
  const shownUrl = describeGateway(url)
  return (
    <div className="text-label text-soft">
      <div className="flex items-center">
        <p className="flex-1">
          网关状态：<Chip tint={tint}>{label}</Chip>
        </p>
        {/* `true`: searches even if a URL is known. */}
        <IconButton icon={RefreshCw} size={18} label="重新创建网关" onClick={() => gateway.ensureGatewayUrl(true)} />
        <IconButton
          icon={Settings2}
          size={18}
          label="手动配置网关"
          className="at-edge"
          onClick={() => setEditing(true)}
        />
      </div>
      {url && (
        <p className="wrap-anywhere">
          网关地址：{shownUrl.length > LONGEST_SHOWN_URL ? `${shownUrl.slice(0, LONGEST_SHOWN_URL)}...` : shownUrl}
        </p>
      )}
      <ErrorLine text={error && `错误：${error}`} />
      {!error && <p>网关由后台自动创建，无需手动配置。</p>}
      <p>需要后端 SSH WebSocket 网关转发连接请求。</p>
      {isEditing && <GatewaySheet gateway={gateway} onClose={() => setEditing(false)} />}
    </div>
  )
}

function GatewaySheet({ gateway, onClose }: { gateway: GatewaySearch; onClose: () => void }) {
  const [initialAddress] = useState(() => gateway.read().url || LOCAL_GATEWAY_URL)
  const [address, setAddress] = useState(initialAddress)
  const save = () => {
    const entered = address.trim()
    // An empty field leaves the gateway as it is.
    if (!entered) return true
    if (!isGatewayAddress(entered)) return '网关地址要以 ws:// 或 wss:// 开头'
    gateway.setGatewayUrl(entered)
    return true
  }
  return (
    <EditorSheet title="手动配置网关" onClose={onClose} save={save} changed={address !== initialAddress}>
      <TextField
        {...TYPED_AS_IS}
        label="手动配置网关地址 (如 ws://192.168.1.5:3001):"
        inputMode="url"
        autoFocus
        value={address}
        onChange={setAddress}
      />
    </EditorSheet>
  )
}
