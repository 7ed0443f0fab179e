import { Component, type ReactNode } from 'react'
import { ScreenFailure } from '@/ui/states'

type ScreenBoundaryProps = { onBack: () => void; backLabel?: string; children: ReactNode }

/** The error boundary of a screen: replaces only this screen with a message and buttons to go back and retry. */
export class ScreenBoundary extends Component<ScreenBoundaryProps, { failed: boolean }> {
  override state = { failed: false }

  static getDerivedStateFromError = () => ({ failed: true })

  override render() {
    const { onBack, backLabel, children } = this.props
    if (!this.state.failed) return children
    const reopen = () => this.setState({ failed: false })
    return <ScreenFailure heading="这个页面出了点问题" onBack={onBack} backLabel={backLabel} onRetry={reopen} />
  }
}
