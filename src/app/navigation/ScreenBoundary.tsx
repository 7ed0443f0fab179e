import { Component, type ReactNode } from 'react'
import { Button } from '@/ui/buttons'
import { FailedState } from '@/ui/states'

type ScreenBoundaryProps = { onBack: () => void; backLabel?: string; children: ReactNode }

/** Keeps an error inside the screen where it happened, and offers the way back. */
export class ScreenBoundary extends Component<ScreenBoundaryProps, { failed: boolean }> {
  override state = { failed: false }

  static getDerivedStateFromError = () => ({ failed: true })

  override render() {
    const { onBack, backLabel = '返回', children } = this.props
    if (!this.state.failed) return children
    return (
      <div className="grid min-h-[60dvh] place-content-center">
        <FailedState heading="这个页面出了点问题">
          <div className="flex gap-3">
            <Button small onClick={onBack}>
              {backLabel}
            </Button>
            <Button small onClick={() => this.setState({ failed: false })}>
              重新打开
            </Button>
          </div>
        </FailedState>
      </div>
    )
  }
}
