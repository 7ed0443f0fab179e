import type { ProxyConfig } from '@/services/ai/proxyConfig'
import { Button } from '@/ui/buttons'
import { EditorSheet } from '@/ui/EditorSheet'
import { ChoiceGroup, NumberField, Switch, TextField } from '@/ui/fields'
import { Row } from '@/ui/rows'
import { SecretField, TYPED_AS_IS } from '@/ui/SecretField'
import { testSystemConnection } from './proxyConnection'
import { useConnectionTest } from './useConnectionTest'

const TYPES = [
  { value: 'system', label: '跟随系统' },
  { value: 'custom', label: '自定义配置' },
] as const
const TEST_LABELS = { idle: '测试连接', testing: '正在测试', success: '连接成功', error: '连接失败' }

type ProxyDialogProps = {
  config: ProxyConfig
  onChange: (config: ProxyConfig) => void
  /** Resolves to `false` if the settings could not be saved. */
  onSave: () => Promise<boolean>
  onClose: () => void
}

export function ProxyDialog({ config, onChange, onSave, onClose }: ProxyDialogProps) {
  const [test, runTest] = useConnectionTest(testSystemConnection)
  const edit = (change: Partial<ProxyConfig>) => onChange({ ...config, ...change })
  return (
    <EditorSheet
      title="代理设置"
      onClose={onClose}
      save={onSave}
      saveLabel="保存配置"
      cancelButton={
        <Button disabled={!config.enabled || config.type === 'custom'} busy={test === 'testing'} onClick={runTest}>
          {TEST_LABELS[test]}
        </Button>
      }
    >
      <Row>
        <span className="flex-1">启用代理</span>
        <Switch label="启用代理" checked={config.enabled} onChange={(enabled) => edit({ enabled })} />
      </Row>
      {config.enabled && (
        <ChoiceGroup label="代理类型" value={config.type} options={TYPES} onChange={(type) => edit({ type })} />
      )}
      {config.enabled && config.type === 'custom' && (
        <div className="mt-6 grid gap-6">
          <p className="text-small text-soft">应用目前不使用自定义代理，以下配置只会保存。</p>
          <div className="grid grid-cols-[2fr_1fr] gap-6">
            <TextField
              label="服务器地址"
              placeholder="127.0.0.1"
              {...TYPED_AS_IS}
              value={config.host}
              onChange={(host) => edit({ host })}
            />
            <NumberField
              label="端口"
              inputMode="numeric"
              placeholder="7890"
              value={config.port ? String(config.port) : ''}
              onChange={(text) => edit({ port: Number.parseInt(text, 10) || 0 })}
            />
          </div>
          <p className="-mb-2 text-small text-faint">认证信息 (可选)</p>
          <TextField
            label="用户名"
            {...TYPED_AS_IS}
            value={config.username}
            onChange={(username) => edit({ username })}
          />
          <SecretField label="密码" revealable value={config.password} onChange={(password) => edit({ password })} />
        </div>
      )}
    </EditorSheet>
  )
}
