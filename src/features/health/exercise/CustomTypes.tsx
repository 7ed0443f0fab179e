import { Trash2 } from 'lucide-react'
import { useState } from 'react'
import { createExerciseType, exerciseRecordStore } from '@/services/wellness/exerciseRecords'
import { IconButton } from '@/ui/buttons'
import { deleteRecord } from '@/ui/deletion'
import { EditorSheet } from '@/ui/EditorSheet'
import { ChoiceGroup, TextField } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { Row, Rows, RowText } from '@/ui/rows'

const CATEGORIES = ['有氧', '力量', '球类', '拉伸', '平时'].map((value) => ({ value, label: value }))

/** Adds and deletes custom exercises. A half-typed name is still there when the sheet reopens. */
export function CustomTypes({ isOpen, onClose }: { isOpen: boolean; onClose: () => void }) {
  const types = useStored(exerciseRecordStore.customTypes)
  const [name, setName] = useState('')
  const [category, setCategory] = useState('有氧')
  if (!isOpen) return null

  const save = async () => {
    const isSaved = await exerciseRecordStore.saveCustomType(createExerciseType(name.trim(), category))
    if (isSaved) setName('')
    return isSaved
  }
  return (
    <EditorSheet
      title="自定义运动"
      onClose={onClose}
      save={save}
      saveLabel="确认添加"
      canSave={name.trim() !== ''}
      cannotSaveReason="请先填写运动名称"
    >
      <p className="text-small text-soft">让记录更贴合你的生活</p>
      <TextField label="运动名称" placeholder="如：晨间拉伸、某某健身操" value={name} onChange={setName} />
      <ChoiceGroup
        label="所属分类"
        showLabel
        className="grid-cols-5 *:px-0 large-text:grid-cols-2"
        value={category}
        options={CATEGORIES}
        onChange={setCategory}
      />
      {types.length > 0 && (
        <section>
          <h3 className="text-small text-soft">已添加自定义项目</h3>
          <Rows as="ul">
            {types.map((type) => (
              <Row as="li" key={type.id}>
                <RowText written="title" note={type.category}>
                  {type.name}
                </RowText>
                <IconButton
                  icon={Trash2}
                  size={18}
                  label={`删除 ${type.name}`}
                  className="at-edge"
                  onClick={() => deleteRecord(exerciseRecordStore.customTypes, type, type.name)}
                />
              </Row>
            ))}
          </Rows>
        </section>
      )}
    </EditorSheet>
  )
}
