import { shellPlugin } from './shell'

interface WidgetBridgePlugin {
  updateWidgetData(data: { value: string }): Promise<void>
}

/** Hands the widget on the phone's home screen its data; fails where there is none. */
export async function updateWidget(value: string) {
  const bridge = shellPlugin<WidgetBridgePlugin>('WidgetBridge')
  if (!bridge) throw new Error('The shell has no widget')
  await bridge.updateWidgetData({ value })
}
