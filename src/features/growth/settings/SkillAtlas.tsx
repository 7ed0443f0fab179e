import { Plus, Save, Trash2 } from 'lucide-react'
import { IconButton } from '@/ui/buttons'
import { askToDelete } from '@/ui/deletion'
import { Form, Slider, TextField } from '@/ui/fields'
import { Chip } from '@/ui/measures'
import { alertDialog, toast } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { alertIfNotSaved, INPUT_STAYS } from '@/ui/saving'
import { UnsavedLine, useUnsaved } from '../editing/unsaved'
import type { CapabilityLevels, ChildProfile } from '../records/familyRecords'
import { saveExtraConfig } from './extraConfig'

/** Sample capabilities, shown until the user saves their own. */
export const DEFAULT_ADULT_CAPABILITIES: CapabilityLevels = {
  专业技能: 85,
  沟通表达: 90,
  领导力: 70,
  逻辑分析: 95,
  创新思维: 80,
  抗压韧性: 88,
}

const DEFAULT_LEVEL = 60

/** The capabilities of an adult, with levels from 0 to 100. Changes are saved with the button. */
export function SkillAtlas({ child }: { child: ChildProfile }) {
  const saved = child.extraConfig?.adultCapabilities
  const { fields, isChanged, change, clear } = useUnsaved(
    { levels: saved ?? DEFAULT_ADULT_CAPABILITIES, name: '' },
    `growth_atlas:${child.id}`,
  )
  const { levels, name } = fields
  const save = async () => {
    if (!(await alertIfNotSaved(saveExtraConfig(child.id, { adultCapabilities: levels }), INPUT_STAYS))) return
    clear()
    // Keeps a name that has been typed, but not added yet.
    if (name) change({ name })
    toast('能力档案已更新，将同步至成长仪表图谱')
  }
  const add = () => {
    if (!name.trim()) return
    if (Object.hasOwn(levels, name)) {
      void alertDialog('该能力已存在')
      return
    }
    change({ levels: { ...levels, [name]: DEFAULT_LEVEL }, name: '' })
  }
  const remove = async (removed: string) => {
    if (!(await askToDelete(`确定删除能力“${removed}”吗？`))) return
    change({ levels: Object.fromEntries(Object.entries(levels).filter(([other]) => other !== removed)) })
  }
  return (
    <section className="mt-section">
      <SectionHead title="Skill Atlas">
        <span className="flex items-center gap-2">
          {!saved && <Chip>示例</Chip>}
          <IconButton icon={Save} label="保存能力档案" className="at-edge" onClick={save} />
        </span>
      </SectionHead>
      <p className="mb-4 text-faint text-label">Custom Professional Capabilities</p>
      <ul>
        {Object.entries(levels).map(([capability, level]) => (
          <li key={capability} className="mb-2">
            <div className="flex items-center gap-3">
              <span className="min-w-0 [overflow-wrap:anywhere]">{capability}</span>
              <Chip>
                <span className="nums">{level}</span>
              </Chip>
              <IconButton
                icon={Trash2}
                size={18}
                label={`删除 ${capability}`}
                className="at-edge ml-auto"
                onClick={() => remove(capability)}
              />
            </div>
            <Slider
              label={capability}
              value={level}
              range={[0, 100]}
              onChange={(value) => change({ levels: { ...levels, [capability]: value } })}
            />
          </li>
        ))}
      </ul>
      <Form onSubmit={add}>
        <TextField
          label=""
          aria-label="New Capability Name"
          placeholder="New Capability Name..."
          autoComplete="off"
          value={name}
          onChange={(name) => change({ name })}
          end={<IconButton type="submit" icon={Plus} label="新增能力" className="at-edge" />}
        />
        {isChanged && <UnsavedLine onRevert={clear} />}
      </Form>
    </section>
  )
}
