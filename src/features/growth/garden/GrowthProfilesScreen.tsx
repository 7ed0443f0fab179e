import { Pencil, Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { IconButton } from '@/ui/buttons'
import { askToDelete } from '@/ui/deletion'
import { useStored } from '@/ui/hooks/useStored'
import { Chip } from '@/ui/measures'
import { alertDialog } from '@/ui/notices'
import { PageFrame } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { AVATAR_SIZE, getDisplayName, ProfileAvatar } from '../ProfileAvatar'
import type { ChildProfile } from '../records/familyRecords'
import { parentsCorner, removeChild, selectedChild, setSelectedChild } from '../records/parentsCorner'
import { getLifeStageLabel } from '../records/stages'
import { GrowthProfileEditorDialog } from './GrowthProfileEditorDialog'

async function askToRemove(child: ChildProfile) {
  if (!(await askToDelete('确定删除档案？', getDisplayName(child)))) return
  const { ok, message } = await removeChild(child.id)
  if (!ok) void alertDialog(message ?? '删除失败')
}

/** Lists all profiles, to select, add, edit or delete them. */
export function GrowthProfilesScreen({ onBack }: { onBack: () => void }) {
  const { children } = useStored(parentsCorner)
  const selected = useStored(selectedChild)
  const [editor, setEditor] = useState<{ child?: ChildProfile }>()
  const choose = (child: ChildProfile) => {
    setSelectedChild(child.id)
    onBack()
  }
  return (
    <PageFrame title="成长档案管理" subtitle="切换档案并维护基础信息" onBack={onBack}>
      <Rows as="ul" className="mt-2">
        {children.map((child) => (
          <li key={child.id} className="flex items-center">
            <Row
              as="button"
              className="min-w-0 flex-1"
              aria-current={child.id === selected.id || undefined}
              onClick={() => choose(child)}
            >
              <ProfileAvatar child={child} isChosen={child.id === selected.id} />
              <RowText
                written="title"
                note={
                  <>
                    {getLifeStageLabel(child.currentStage)} ·{' '}
                    <span className="whitespace-nowrap">{child.birthDate || '日期待定'}</span>
                  </>
                }
              >
                {getDisplayName(child)}
              </RowText>
              {child.isSample && <Chip>示例</Chip>}
            </Row>
            <IconButton icon={Pencil} label={`编辑 ${getDisplayName(child)}`} onClick={() => setEditor({ child })} />
            <IconButton
              icon={Trash2}
              label={`删除 ${getDisplayName(child)}`}
              className="at-edge"
              onClick={() => askToRemove(child)}
            />
          </li>
        ))}
        <li>
          <Row as="button" onClick={() => setEditor({})}>
            <span className="grid flex-none place-items-center text-soft" style={{ width: AVATAR_SIZE }}>
              <Plus size={20} />
            </span>
            <RowText note="Expand your growth records">新建成长档案</RowText>
          </Row>
        </li>
      </Rows>
      {editor && <GrowthProfileEditorDialog editingProfile={editor.child} onClose={() => setEditor(undefined)} />}
    </PageFrame>
  )
}
