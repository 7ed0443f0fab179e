import { shellPlugin } from './shell'

interface WidgetBridgePlugin {
  updateWidgetData(data: { value: string }): Promise<void>
}

/** Sends data to the widget on the phone's home screen; rejects if the shell has no widget. */
export async function updateWidget(value: string) {
  const bridge = shellPlugin<WidgetBridgePlugin>('WidgetBridge')
  if (!bridge) throw new Error('The shell has no widget')
  await bridge.updateWidgetData({ value })
}
