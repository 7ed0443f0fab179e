import { ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { hasSampleBirth } from '@/services/profile/samplePerson'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { lazyPart } from '@/ui/lazyPart'

const ProfileEditorModal = lazyPart(async () => (await import('./ProfileEditorModal')).ProfileEditorModal)

/** Text of the notice about `subject`, such as 财运; `undefined` if the birth is the user's own. */
export const getSampleNotice = (profile: UserProfile, subject: string) =>
  hasSampleBirth(profile) ? `当前是示例资料，填写你的生日后再看${subject}` : undefined

type SampleDataNoticeProps = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  /** Name of the result, such as 财运. */
  subject: string
  /** Shown if the birth is the user's own but incomplete: says what the page assumes, such as noon. */
  assumption?: string
}

/** Says that the page shows results of the sample person until the user enters their own birth, and lets them do so. */
export function SampleDataNotice({ profile, onUpdateProfile, subject, assumption }: SampleDataNoticeProps) {
  const [editing, setEditing] = useState(false)
  const notice = getSampleNotice(profile, subject) ?? assumption
  return (
    <>
      {notice && (
        <button
          type="button"
          className="flex min-h-touch w-full items-center gap-1 border-line border-b text-left text-small text-soft"
          onClick={() => setEditing(true)}
        >
          <span className="flex-1">{notice}</span>
          <ChevronRight size={16} className="text-faint" />
        </button>
      )}
      {editing && (
        <ProfileEditorModal isOpen onClose={() => setEditing(false)} profile={profile} onUpdate={onUpdateProfile} />
      )}
    </>
  )
}
