import { UpcomingNotice } from '@/blocks/overlays/UpcomingScreen'
import type { UserProfile } from '@/services/profile/userProfile'
import { Modal } from '@/ui/Modal'

type SearchAction = { type: 'navigate'; id: string; params?: Record<string, unknown> }
type GlobalSearchOverlayProps = {
  open: boolean
  profile: UserProfile
  onClose: () => void
  onNavigate: (action: SearchAction) => void
}

/** The global search, which is not there yet. */
export const GlobalSearchOverlay = ({ open, onClose }: GlobalSearchOverlayProps) =>
  open ? (
    <Modal title="搜索" kind="page" onClose={onClose}>
      <UpcomingNotice title="全局搜索" />
    </Modal>
  ) : null
