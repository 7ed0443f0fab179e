import { isNativeShell } from './shell'

const PHONE = /Android|webOS|iPhone|iPad|iPod|BlackBerry|IEMobile|Opera Mini/i
const WEB_VIEW = /wv|WebView|(iPhone|iPod|iPad).*AppleWebKit(?!.*Safari)/i

export const isPhone = () => isNativeShell() || PHONE.test(navigator.userAgent)

/** Whether another application shows the page, the native shell among them. */
export const isWebView = () => isNativeShell() || (isPhone() && WEB_VIEW.test(navigator.userAgent))
