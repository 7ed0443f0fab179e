import { Check, Pencil, Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { IconButton } from '@/ui/buttons'
import { askToDelete } from '@/ui/deletion'
import { asOptions, ChoiceGroup, SelectField, TextField } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { Chip } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { alertIfNotSaved, DATA_UNCHANGED } from '@/ui/saving'
import { createId } from '@/utils/ids'
import { RecordEditor } from '../editing/RecordEditor'
import { ProfileAvatar } from '../ProfileAvatar'
import { type ChildProfile, type Guardian, OFFLINE_ID_PREFIX, OWN_USER_ID } from '../records/familyRecords'
import { addGuardian, parentsCorner, removeGuardian, updateGuardian } from '../records/parentsCorner'

/** Whether the guardian has an account. */
const isLinked = ({ userId }: Guardian) => userId !== '' && !userId.startsWith(OFFLINE_ID_PREFIX)

const ROLE_NOTES: Record<Guardian['role'], string> = { ADMIN: 'Full Control', MEMBER: 'Member', VIEWER: 'Viewer' }
const ROLES = asOptions(Object.keys(ROLE_NOTES) as Guardian['role'][])

/** The guardians of a child, with their roles. */
export function CoParentingPanel({ child }: { child: ChildProfile }) {
  const [editor, setEditor] = useState<{ guardian?: Guardian }>()
  const remove = async ({ userId, relation }: Guardian) => {
    if (await askToDelete('确定要移除这位监护人吗？', relation))
      await alertIfNotSaved(removeGuardian(child.id, userId, relation), DATA_UNCHANGED)
  }
  return (
    <section className="mt-section">
      <SectionHead title="Co-parenting">
        <IconButton icon={Plus} label="添加监护人" className="at-edge" onClick={() => setEditor({})} />
      </SectionHead>
      <p className="mb-2 text-faint text-label">Manage family permissions</p>
      {child.guardians.length === 0 && <p className="py-4 text-small text-soft">No family members added</p>}
      <Rows as="ul">
        {child.guardians.map((guardian, index) => (
          // With the index, as several guardians may be linked to the same account.
          <Row as="li" key={`${guardian.userId}:${index}`}>
            <GuardianAvatar {...guardian} />
            <RowText note={ROLE_NOTES[guardian.role]}>
              <span className="[overflow-wrap:anywhere]">{guardian.relation}</span>
            </RowText>
            {isLinked(guardian) && <Chip tint="jade">Connected</Chip>}
            <span className="ml-auto flex flex-none">
              <IconButton
                icon={Pencil}
                size={18}
                label={`编辑 ${guardian.relation}`}
                onClick={() => setEditor({ guardian })}
              />
              <IconButton
                icon={Trash2}
                size={18}
                label={`移除 ${guardian.relation}`}
                className="at-edge"
                onClick={() => remove(guardian)}
              />
            </span>
          </Row>
        ))}
      </Rows>
      {editor && <GuardianEditor childId={child.id} {...editor} onClose={() => setEditor(undefined)} />}
    </section>
  )
}

const GuardianAvatar = ({ relation, role }: Guardian) => (
  <span className="relative">
    {/* "F" for family. */}
    <ProfileAvatar child={{ nickname: relation || 'F' }} />
    <span className="absolute -right-1 -bottom-1 grid size-4 place-items-center rounded-full bg-ground">
      {role === 'ADMIN' ? <Check size={14} className="text-jade" /> : <i className="size-1.5 rounded-full bg-faint" />}
    </span>
  </span>
)

type Account = { userId: string; relation: string }

/** The account of the user, and those linked to a guardian of any profile. */
function findAccounts(children: readonly ChildProfile[]): Account[] {
  const accounts = new Map([[OWN_USER_ID, '本人']])
  for (const guardian of children.flatMap(({ guardians }) => guardians)) {
    if (isLinked(guardian) && !accounts.has(guardian.userId)) accounts.set(guardian.userId, guardian.relation)
  }
  return [...accounts].map(([userId, relation]) => ({ userId, relation }))
}

const describeAccount = ({ userId, relation }: Account) =>
  `${relation} (${userId === OWN_USER_ID ? 'Primary Account' : userId})`

const EMPTY_GUARDIAN: Guardian = { relation: '', userId: '', role: 'MEMBER' }

type GuardianEditorProps = { childId: string; guardian?: Guardian; onClose: () => void }

function GuardianEditor({ childId, guardian, onClose }: GuardianEditorProps) {
  const accounts = findAccounts(useStored(parentsCorner).children)
  const offlineId = guardian && !isLinked(guardian) ? guardian.userId : ''
  const save = (fields: Guardian) => {
    if (!guardian) return addGuardian(childId, fields)
    const userId = fields.userId || offlineId || createId(OFFLINE_ID_PREFIX)
    return updateGuardian(childId, guardian.userId, { ...fields, userId }, guardian.relation)
  }
  return (
    <RecordEditor
      titles={['Add Family', 'Edit Family']}
      saveLabel={guardian ? 'Save Member' : 'Add to Family'}
      draftName={['growth_guardian', childId, guardian?.userId, guardian?.relation].join(':')}
      empty={EMPTY_GUARDIAN}
      record={guardian && { ...guardian, userId: isLinked(guardian) ? guardian.userId : '' }}
      findProblem={({ relation }) => (relation.trim() ? undefined : '请输入亲子关系')}
      save={save}
      onClose={onClose}
    >
      {({ relation, userId, role }, edit) => (
        <>
          <TextField
            label="Relationship (e.g. Dad, Mom)"
            placeholder="Enter title..."
            autoComplete="off"
            value={relation}
            onChange={(relation) => edit({ relation })}
          />
          <SelectField
            label="Connect Existing Account"
            value={userId}
            options={[
              { value: '', label: 'Guest (Offline Record)' },
              ...accounts.map((account) => ({ value: account.userId, label: describeAccount(account) })),
            ]}
            // An account also fills in its relation.
            onChange={(userId) => edit(accounts.find((account) => account.userId === userId) ?? { userId })}
          />
          <ChoiceGroup
            label="Permission Level"
            showLabel
            className="grid-cols-3 large-text:grid-cols-1"
            value={role}
            options={ROLES}
            onChange={(role) => edit({ role })}
          />
        </>
      )}
    </RecordEditor>
  )
}
