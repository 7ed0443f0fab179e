import { Chip } from '@/ui/measures'

/** Shown above a sample result, if the user has not taken the test yet. */
export const SampleResultNotice = () => (
  <p className="mt-6 flex flex-wrap items-center gap-2 text-small text-soft">
    <Chip tint="ochre">示例</Chip>
    还没有测评数据
  </p>
)
