import { useMemo, useState } from 'react'
import { ProfileEditorModal } from '@/blocks/profile/ProfileEditorModal'
import { describeProfile, downloadProfile } from '@/services/backup/profileFile'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { Button, Buttons } from '@/ui/buttons'
import { CopyButton } from '@/ui/CopyButton'
import { toast } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'

const download = (profile: UserProfile) =>
  downloadProfile(profile).catch(() => toast('资料没有下载成功，请再试一次', { tone: 'warning' }))

type ProfileCardProps = { profile?: UserProfile; onUpdateProfile?: UpdateProfile; onRestore: () => void }

export function ProfileCard({ profile, onUpdateProfile, onRestore }: ProfileCardProps) {
  const [editing, setEditing] = useState(false)
  const maskedText = useMemo(() => profile && describeProfile(profile), [profile])
  const editable = profile && onUpdateProfile
  return (
    <section className="pt-section">
      <SectionHead title="用户数据编辑" />
      <p className="-mt-2 mb-4 text-small text-soft">支持编辑资料与 JSON 还原（头像/背景图自动忽略）</p>
      <Buttons>
        <Button small disabled={!editable} onClick={() => setEditing(true)}>
          编辑
        </Button>
        <Button small disabled={!editable} onClick={onRestore}>
          JSON 还原
        </Button>
        <Button small disabled={!profile} onClick={() => profile && download(profile)}>
          下载资料
        </Button>
      </Buttons>
      {profile && <CopyButton text={maskedText} label="复制脱敏JSON" className="mt-2" />}
      {editing && editable && (
        <ProfileEditorModal isOpen onClose={() => setEditing(false)} profile={profile} onUpdate={onUpdateProfile} />
      )}
    </section>
  )
}
