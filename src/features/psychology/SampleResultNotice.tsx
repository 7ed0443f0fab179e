import { Chip } from '@/ui/measures'

/** Stands above a result that nobody has: a page without one shows how it would look. */
export const SampleResultNotice = () => (
  <p className="mt-6 flex flex-wrap items-center gap-2 text-small text-soft">
    <Chip tint="ochre">示例</Chip>
    还没有测评数据
  </p>
)
