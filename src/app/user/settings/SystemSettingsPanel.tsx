import { ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { loadProxyConfig, saveProxyConfig } from '@/services/ai/proxyConfig'
import type { Settings } from '@/services/settings'
import { Switch } from '@/ui/fields'
import { Row, Rows } from '@/ui/rows'
import { ModelList } from './ModelList'
import { ProxyDialog } from './ProxyDialog'

/** The settings, each with its setter: `useAIInterpretation` and `setUseAIInterpretation`. */
export type SettingsProps = Settings & {
  [Name in keyof Settings as `set${Capitalize<Name>}`]: (value: Settings[Name]) => void
}

export function SystemSettingsPanel(settings: SettingsProps) {
  /** As edited in the dialog. Until the settings close, unsaved changes stay, and the row below shows them. */
  const [proxy, setProxy] = useState(loadProxyConfig)
  const [editingProxy, setEditingProxy] = useState(false)
  const proxyTypeLabel = proxy.type === 'system' ? '系统代理' : '自定义'
  const proxyLabel = proxy.enabled ? proxyTypeLabel : '关闭'
  const switches = [
    ['AI解读功能', settings.useAIInterpretation, settings.setUseAIInterpretation],
    ['首页时间感知', settings.homeTimeAwareEnabled, settings.setHomeTimeAwareEnabled],
    ['首页生物节律', settings.homeBiorhythmEnabled, settings.setHomeBiorhythmEnabled],
    ['调试模式', settings.debugEnabled, settings.setDebugEnabled],
    ['自动更新', settings.autoUpdateEnabled, settings.setAutoUpdateEnabled],
  ] as const
  return (
    <>
      <Rows className="border-line border-b">
        {switches.map(([label, checked, onChange]) => (
          <Row key={label}>
            <span className="flex-1">{label}</span>
            <Switch label={label} checked={checked} onChange={onChange} />
          </Row>
        ))}
        <Row as="button" onClick={() => setEditingProxy(true)}>
          <span className="flex-1">代理设置</span>
          <span className="text-small text-faint">{proxyLabel}</span>
          <ChevronRight size={18} className="text-faint" />
        </Row>
      </Rows>
      {settings.useAIInterpretation && (
        <ModelList selectedId={settings.selectedAIModelId} onSelect={settings.setSelectedAIModelId} />
      )}
      {editingProxy && (
        <ProxyDialog
          config={proxy}
          onChange={setProxy}
          onClose={() => setEditingProxy(false)}
          onSave={() => saveProxyConfig(proxy)}
        />
      )}
    </>
  )
}
