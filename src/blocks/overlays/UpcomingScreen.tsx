import { PageFrame } from '@/ui/PageFrame'
import { EmptyState } from '@/ui/states'

type UpcomingScreenProps = { title: string; onBack?: () => void }

/** Says plainly that a feature is not there yet. */
export const UpcomingScreen = ({ title, onBack }: UpcomingScreenProps) => (
  <PageFrame title={title} onBack={onBack}>
    <UpcomingNotice title={title} />
  </PageFrame>
)

export const UpcomingNotice = ({ title }: { title: string }) => (
  <div className="pt-section">
    <EmptyState emblem="候" heading={`${title}尚未开放`} />
  </div>
)
