import { Check, Pencil, Plus, Trash2 } from 'lucide-react'
import { useEffect, useMemo, useState } from 'react'
import { ProfileEditorModal } from '@/blocks/profile/ProfileEditorModal'
import { flushText, getUnreadableKeys } from '@/platform/keyValueStore'
import { saveRecord } from '@/platform/storedValue'
import { getNickname } from '@/services/profile/nickname'
import { flushProfile } from '@/services/profile/profileStore'
import type { NameScore, UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { Button, IconButton } from '@/ui/buttons'
import { offerUndo } from '@/ui/deletion'
import { EditorSheet } from '@/ui/EditorSheet'
import { TextField } from '@/ui/fields'
import { useMessageLine } from '@/ui/hooks/useMessageLine'
import { useStored } from '@/ui/hooks/useStored'
import { lazyPart } from '@/ui/lazyPart'
import { Chip, Figure } from '@/ui/measures'
import { alertDialog } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { Spoken } from '@/ui/Spoken'
import { hueLabel } from '@/utils/hues'
import {
  activateNameScoreConfig,
  addNameScoreConfig,
  applyConfigScore,
  applyConfigToProfile,
  deleteNameScoreConfig,
  type GridTrait,
  type NameScoreConfig,
  nameScoreConfigs,
  omitPlaceholder,
  restoreNameScoreConfig,
  syncActiveConfigFromProfile,
  UNSET_REAL_NAME,
} from './nameScoreStore'

const NameScoreModal = lazyPart(async () => (await import('@/blocks/nameScore/NameScoreModal')).NameScoreModal)

type NameScoreConfigsProps = { profile: UserProfile; onUpdateProfile: UpdateProfile }

const getTitle = ({ name }: NameScoreConfig) => getNickname({ nickname: name })

/** The tab with the name-score configurations. The active one mirrors the profile; a tap activates another one. */
export function NameScoreConfigs({ profile, onUpdateProfile }: NameScoreConfigsProps) {
  const stored = useStored(nameScoreConfigs)
  // Synced here to show a change of the profile at once, and in the effect to save it.
  const configs = useMemo(() => syncActiveConfigFromProfile(stored, profile), [stored, profile])
  useEffect(() => {
    // Never replaces configurations that could not be read.
    if (getUnreadableKeys().includes(nameScoreConfigs.key)) return
    void nameScoreConfigs.change((current) => syncActiveConfigFromProfile(current, profile))
  }, [profile])

  const [message, showMessage] = useMessageLine()
  /** Shows a success message only if both the configurations and the profile could be saved. */
  const showMessageIfSaved = async (text: string) => {
    if ((await flushText(nameScoreConfigs.key)) && (await flushProfile())) showMessage(text)
  }
  const [editsProfile, setEditsProfile] = useState(false)
  const [renamedConfig, setRenamedConfig] = useState<NameScoreConfig>()
  const [scoredConfig, setScoredConfig] = useState<NameScoreConfig>()

  const activate = (config: NameScoreConfig) => {
    void nameScoreConfigs.change((current) => activateNameScoreConfig(current, config.id))
    onUpdateProfile((current) => applyConfigToProfile(current, config))
    void showMessageIfSaved('评分已更新')
  }
  const edit = (config: NameScoreConfig) => {
    if (config.isActive) setEditsProfile(true)
    else setRenamedConfig(config)
  }
  const remove = (config: NameScoreConfig) => {
    if (config.isActive) return void alertDialog('不能删除当前正在使用的配置')
    const index = configs.indexOf(config)
    void nameScoreConfigs.change((current) => deleteNameScoreConfig(current, config.id))
    const restore = () => void nameScoreConfigs.change((current) => restoreNameScoreConfig(current, config, index))
    offerUndo(`已删除「${getTitle(config)}」`, restore)
  }
  /** Without the scored name, as configurations and the profile have their own. */
  const saveScore = (config: NameScoreConfig, { name: _, ...result }: NameScore) => {
    void nameScoreConfigs.change((current) => applyConfigScore(current, config.id, result))
    if (config.isActive) onUpdateProfile((current) => ({ ...current, nameScore: result }))
  }

  return (
    <section>
      <p role="status" className="flex h-8 items-center gap-2 text-small text-jade">
        {message && <Check size={16} />}
        {message}
      </p>
      <SectionHead title="配置管理">
        <Button kind="link" icon={Plus} onClick={() => void nameScoreConfigs.change(addNameScoreConfig)}>
          添加配置
        </Button>
      </SectionHead>
      <ul className="grid gap-3">
        {configs.map((config) => (
          <ConfigCard
            key={config.id}
            config={config}
            onActivate={() => activate(config)}
            onEdit={() => edit(config)}
            onDelete={() => remove(config)}
            onScore={() => setScoredConfig(config)}
          />
        ))}
      </ul>
      {editsProfile && (
        <ProfileEditorModal
          isOpen
          onClose={() => setEditsProfile(false)}
          profile={profile}
          onUpdate={onUpdateProfile}
        />
      )}
      {renamedConfig && <ConfigNamesSheet config={renamedConfig} onClose={() => setRenamedConfig(undefined)} />}
      {scoredConfig && (
        <NameScoreModal
          isOpen
          isPersonal
          name={omitPlaceholder(scoredConfig.realName)}
          onClose={() => setScoredConfig(undefined)}
          onSaveScore={(result) => saveScore(scoredConfig, result)}
          showMessage={showMessageIfSaved}
        />
      )}
    </section>
  )
}

/** Edits the names of an inactive configuration. Those of the active one are edited in the profile. */
function ConfigNamesSheet({ config, onClose }: { config: NameScoreConfig; onClose: () => void }) {
  const original = { name: config.name, realName: omitPlaceholder(config.realName) }
  const [name, setName] = useState(original.name)
  const [realName, setRealName] = useState(original.realName)
  const save = () => {
    // Another browser tab may have scored the configuration meanwhile.
    const current = nameScoreConfigs.read().find(({ id }) => id === config.id)
    const names = { name, realName: realName.trim() || UNSET_REAL_NAME }
    return saveRecord(nameScoreConfigs, { ...config, ...current, ...names })
  }
  return (
    <EditorSheet
      title="修改配置"
      onClose={onClose}
      save={save}
      changed={name !== original.name || realName !== original.realName}
    >
      <TextField label="昵称" required placeholder="请输入昵称" value={name} onChange={setName} />
      <TextField label="真实姓名" placeholder="用于五格评分" value={realName} onChange={setRealName} />
    </EditorSheet>
  )
}

const TRAIT_COLOURS: Record<GridTrait, ReturnType<typeof hueLabel>> = {
  天: hueLabel('blue'),
  人: hueLabel('green'),
  地: hueLabel('amber'),
  外: hueLabel('purple'),
  总: hueLabel('rose'),
}

type ConfigCardProps = {
  config: NameScoreConfig
  onActivate: () => void
  onEdit: () => void
  onDelete: () => void
  onScore: () => void
}

/** A tap anywhere on the card activates it, except on its smaller buttons. */
const ConfigCard = ({ config, onActivate, onEdit, onDelete, onScore }: ConfigCardProps) => (
  <Panel as="li" className="relative overflow-hidden">
    {config.isActive && <i className="absolute inset-y-0 left-0 w-0.5 bg-(--accent)" aria-hidden />}
    <div className="flex flex-wrap items-center gap-x-3">
      <button
        type="button"
        aria-pressed={config.isActive}
        onClick={onActivate}
        className="min-w-0 truncate text-heading font-semibold after:absolute after:inset-0"
      >
        {getTitle(config)}
      </button>
      {config.isActive && <Chip>当前使用</Chip>}
      <span className="relative -my-2 -mr-3 ml-auto flex">
        <IconButton
          icon={Pencil}
          size={18}
          label={config.isActive ? '修改当前用户资料' : `修改 ${getTitle(config)}`}
          onClick={onEdit}
        />
        <IconButton icon={Trash2} size={18} label={`删除 ${getTitle(config)}`} onClick={onDelete} />
      </span>
    </div>
    <p className="mt-1 text-small text-soft">姓名：{config.realName || UNSET_REAL_NAME}</p>
    <div className="mt-3 flex flex-wrap items-center gap-2">
      {config.traits.map((trait) => (
        <span
          key={trait}
          className="grid min-h-6 min-w-6 place-items-center rounded-full text-label"
          style={{ color: TRAIT_COLOURS[trait].color, background: TRAIT_COLOURS[trait].bgColor }}
        >
          {trait}
        </span>
      ))}
      <span className="ml-2 whitespace-nowrap text-small text-soft">
        {config.score > 0 ? (
          <Spoken text={`评分：${config.score}分`}>
            评分：
            <Figure size="heading" className="text-paper">
              {config.score}
            </Figure>
            分
          </Spoken>
        ) : (
          '评分：未测试'
        )}
      </span>
      <Button small className="relative ml-auto" aria-label={`重新评分 ${getTitle(config)}`} onClick={onScore}>
        重新评分
      </Button>
    </div>
  </Panel>
)
