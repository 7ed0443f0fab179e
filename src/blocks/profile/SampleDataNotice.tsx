import { ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { hasSampleBirth } from '@/services/profile/samplePerson'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { lazyPart } from '@/ui/lazyPart'

const ProfileEditorModal = lazyPart(async () => (await import('./ProfileEditorModal')).ProfileEditorModal)

/** What to say while the birth is the sample person's; `subject` is what one's own birth will tell. */
export const nameSample = (profile: UserProfile, subject: string) =>
  hasSampleBirth(profile) ? `当前是示例资料，填写你的生日后再看${subject}` : undefined

type SampleDataNoticeProps = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  /** What the page tells of the person. */
  subject: string
  /** What the page goes by where the person's own birth is not known, or not its time. */
  assumption?: string
}

/** Until the person has entered their birth, everything is computed for the sample person, and the page says so. */
export function SampleDataNotice({ profile, onUpdateProfile, subject, assumption }: SampleDataNoticeProps) {
  const [editing, setEditing] = useState(false)
  const notice = nameSample(profile, subject) ?? assumption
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
