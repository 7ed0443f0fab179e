import { Plus, Save, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { IconButton } from '@/ui/buttons'
import { askToDelete } from '@/ui/deletion'
import { Form, Slider, TextField } from '@/ui/fields'
import { Chip } from '@/ui/measures'
import { alertDialog, toast } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { makeChange } from '../planner/PlannerRow'
import type { CapabilityLevels, ChildProfile } from '../records/familyRecords'
import { saveBlock } from './extraConfig'

/** Shows what an atlas looks like, until somebody saves their own. */
export const DEFAULT_ADULT_CAPABILITIES: CapabilityLevels = {
  专业技能: 85,
  沟通表达: 90,
  领导力: 70,
  逻辑分析: 95,
  创新思维: 80,
  抗压韧性: 88,
}

const FIRST_LEVEL = 60

/** What an adult is good at, by their own names and levels. Changes hold once they are saved. */
export function SkillAtlas({ child }: { child: ChildProfile }) {
  const saved = child.extraConfig?.adultCapabilities
  const [levels, setLevels] = useState(saved ?? DEFAULT_ADULT_CAPABILITIES)
  const [name, setName] = useState('')
  const save = async () => {
    const kept = await makeChange(saveBlock(child.id, { adultCapabilities: levels }))
    if (kept) toast('能力档案已更新，将同步至成长仪表图谱')
  }
  const add = () => {
    if (!name.trim()) return
    if (Object.hasOwn(levels, name)) return void alertDialog('该能力已存在')
    setLevels({ ...levels, [name]: FIRST_LEVEL })
    setName('')
  }
  const remove = async (removed: string) => {
    if (!(await askToDelete(`确定删除能力“${removed}”吗？`))) return
    setLevels((current) => Object.fromEntries(Object.entries(current).filter(([other]) => other !== removed)))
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
                className="at-edge ml-auto text-faint"
                onClick={() => remove(capability)}
              />
            </div>
            <Slider
              label={capability}
              value={level}
              range={[0, 100]}
              onChange={(value) => setLevels((current) => ({ ...current, [capability]: value }))}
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
          onChange={setName}
          end={<IconButton type="submit" icon={Plus} label="新增能力" className="at-edge" />}
        />
      </Form>
    </section>
  )
}
