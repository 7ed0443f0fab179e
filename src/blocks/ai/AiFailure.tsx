import { describeFailure, isApiKeyError } from '@/services/failures'
import { openSettings } from '@/services/windowEvents'
import { Button } from '@/ui/buttons'
import { ErrorLine } from '@/ui/states'

type AiFailureProps = {
  failure: unknown
  /** Shown if the reason is unknown. */
  fallback?: string
  className?: string
}

/** Shows why an AI request failed, with a link to the settings if the API key is the reason. */
export const AiFailure = ({ failure, fallback = 'AI 暂时没有回应，请稍后再试。', className = '' }: AiFailureProps) => (
  <div className={`flex flex-wrap items-center justify-between gap-x-3 ${className}`}>
    <ErrorLine text={describeFailure(failure, fallback)} />
    {isApiKeyError(failure) && (
      <Button kind="link" onClick={openSettings}>
        去设置
      </Button>
    )}
  </div>
)
