import { ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { loadProxyConfig, type ProxyConfig, saveProxyConfig } from '@/services/ai/proxyConfig'
import type { Settings } from '@/services/settings'
import { Switch } from '@/ui/fields'
import { Row, Rows } from '@/ui/rows'
import { ModelList } from './ModelList'
import { ProxyDialog } from './ProxyDialog'

export type SettingSetters = {
  [Name in keyof Settings as `set${Capitalize<Name>}`]: (value: Settings[Name]) => void
}
export type SettingsProps = Settings & SettingSetters

function describeProxy({ enabled, type }: ProxyConfig) {
  if (!enabled) return '关闭'
  return type === 'system' ? '系统代理' : '自定义'
}

export function SystemSettingsPanel(settings: SettingsProps) {
  const [savedProxy, setSavedProxy] = useState(loadProxyConfig)
  /** The input of the dialog. If it is closed without saving, the input is still there when it opens again. */
  const [proxy, setProxy] = useState(savedProxy)
  const [editingProxy, setEditingProxy] = useState(false)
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
          <span className="text-small text-faint">
            {describeProxy(proxy)}
            {JSON.stringify(proxy) !== JSON.stringify(savedProxy) && '（未保存）'}
          </span>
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
          onSave={async () => {
            const isSaved = await saveProxyConfig(proxy)
            if (isSaved) setSavedProxy(proxy)
            return isSaved
          }}
        />
      )}
    </>
  )
}
