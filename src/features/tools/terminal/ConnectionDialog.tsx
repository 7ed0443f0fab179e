import { useState } from 'react'
import { canPersistSecrets } from '@/platform/secretStore'
import { Button } from '@/ui/buttons'
import { EditorSheet } from '@/ui/EditorSheet'
import { NumberField, TextArea, TextField } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { askToDiscard } from '@/ui/notices'
import { SecretField, TYPED_AS_IS } from '@/ui/SecretField'
import { parseNumber } from '@/utils/numbers'
import { SavedConnections } from './ConnectionCard'
import { saveConnection, savedConnections } from './savedConnections'
import { DEFAULT_TERMINAL_CONFIG, type SshConnectionConfig } from './sshClient'
import type { Terminal } from './terminal'

type ConnectionDialogProps = { connection: SshConnectionConfig; terminal: Terminal; onClose: () => void }

export function ConnectionDialog({ connection, terminal, onClose }: ConnectionDialogProps) {
  const [draft, setDraft] = useState(connection)
  const [port, setPort] = useState(String(connection.port))
  const hasSaved = useStored(savedConnections).length > 0
  const edit = (change: Partial<SshConnectionConfig>) => setDraft({ ...draft, ...change })
  const readForm = (): SshConnectionConfig => ({
    ...draft,
    host: draft.host.trim(),
    username: draft.username.trim(),
    port: Math.trunc(parseNumber(port) ?? 0) || DEFAULT_TERMINAL_CONFIG.port,
  })

  const isChanged = draft !== connection || port !== String(connection.port)
  /** Does the same as the sheet's own cancel button, which `cancelButton` replaces. */
  const cancel = async () => {
    const mayClose = !isChanged || (await askToDiscard())
    if (mayClose) onClose()
  }
  /** Applies the settings to the tab. The host may still be missing: `saveConnection` then does nothing. */
  const saveOnly = () => {
    const form = readForm()
    terminal.applySettings(form)
    void saveConnection(form)
    onClose()
  }
  const saveAndConnect = () => {
    const form = readForm()
    void saveConnection(form)
    terminal.quickConnect(form)
    return true
  }
  /** Takes over only the fields of the form: a saved connection also has an id and the time of its last use. */
  const fillIn = ({ name, host, port, username, password, privateKey }: SshConnectionConfig) => {
    setDraft({ name, host, port, username, password, privateKey })
    setPort(String(port))
  }
  const connectTo = (saved: SshConnectionConfig) => {
    terminal.quickConnect(saved)
    onClose()
  }
  return (
    <EditorSheet
      title="新建连接"
      onClose={onClose}
      save={saveAndConnect}
      saveLabel="保存并连接"
      changed={isChanged}
      cancelButton={
        <>
          <Button onClick={cancel}>取消</Button>
          <Button onClick={saveOnly}>保存</Button>
        </>
      }
    >
      <p className="text-small text-soft">填写连接信息或选择历史配置</p>
      <TextField {...TYPED_AS_IS} label="连接名称" value={draft.name} onChange={(name) => edit({ name })} />
      <TextField
        {...TYPED_AS_IS}
        label="主机地址"
        inputMode="url"
        required
        value={draft.host}
        onChange={(host) => edit({ host })}
      />
      <NumberField label="端口" inputMode="numeric" value={port} onChange={setPort} />
      <TextField
        {...TYPED_AS_IS}
        label="用户名"
        required
        value={draft.username}
        onChange={(username) => edit({ username })}
      />
      <SecretField
        label="密码"
        note={canPersistSecrets() ? undefined : '当前页面不是安全连接，密码和私钥只留到页面关闭。'}
        value={draft.password}
        onChange={(password) => edit({ password })}
      />
      <TextArea
        {...TYPED_AS_IS}
        label="私钥内容（可选）"
        showLabel
        rows={3}
        value={draft.privateKey}
        onChange={(privateKey) => edit({ privateKey })}
      />
      {hasSaved && (
        <div>
          <h3 className="text-small text-soft">选择历史配置快速连接</h3>
          <SavedConnections
            actions={[
              ['填入', fillIn],
              ['快速连接', connectTo],
            ]}
          />
        </div>
      )}
    </EditorSheet>
  )
}
