import { isNativeShell } from './shell'

const PHONE = /Android|webOS|iPhone|iPad|iPod|BlackBerry|IEMobile|Opera Mini/i
/** Android's web view names itself `wv`. On iPhones, only browsers name Safari. */
const WEB_VIEW = /wv|WebView|(iPhone|iPod|iPad).*AppleWebKit(?!.*Safari)/i

export const isPhone = () => isNativeShell() || PHONE.test(navigator.userAgent)

/** Whether the page runs in a web view, such as that of the native shell. */
export const isWebView = () => isNativeShell() || (isPhone() && WEB_VIEW.test(navigator.userAgent))
