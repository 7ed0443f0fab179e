import { EditorSheet } from '@/ui/EditorSheet'
import { TextArea } from '@/ui/fields'

const EXAMPLE = JSON.stringify(
  {
    nickname: '晨星',
    realName: '林知远',
    gender: 'male',
    birthday: '1990-01-27',
    birthTime: '08:30',
    shichen: '辰时',
  },
  null,
  2,
)

type RestoreDialogProps = {
  text: string
  onChange: (text: string) => void
  /** Resolves to `true`, or to a message that says why the profile was not restored or saved. */
  onRestore: () => Promise<boolean | string>
  onClose: () => void
}

export const RestoreDialog = ({ text, onChange, onRestore, onClose }: RestoreDialogProps) => (
  <EditorSheet title="还原用户配置" closeLabel="关闭还原弹窗" onClose={onClose} save={onRestore} saveLabel="还原">
    <p className="mb-4 text-small text-soft">
      粘贴用户资料 JSON（字段不完整或不匹配会自动跳过）。为避免头像异常，avatar/backgroundImage 会自动忽略。
    </p>
    <TextArea
      label="用户资料 JSON"
      className="font-mono text-small"
      rows={12}
      spellCheck={false}
      autoCapitalize="none"
      placeholder={EXAMPLE}
      value={text}
      onChange={onChange}
    />
  </EditorSheet>
)
