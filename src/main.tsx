import './utils/polyfills'
import './ui/reactTasks'
import { createRoot } from 'react-dom/client'
import { AppRoot } from './app/AppRoot'
import { listenForDocuments } from './app/deliveredDocuments'
import { ScreenBoundary } from './app/navigation/ScreenBoundary'
import { showStoreError } from './app/storeErrors'
import { openStore } from './platform/keyValueStore'
import { openSecrets } from './platform/secretStore'
import { startBackStack } from './ui/hooks/backStack'
import { startRestoringFocus } from './ui/lostFocus'
import { scrollFromMargins } from './ui/scrollFromMargins'
import { watchTextSize } from './ui/textSize'
import './ui/theme/theme.css'

const GAMES_RETRY_MS = 5000

/** Usually done before the splash screen closes. Retries if the code could not be loaded. */
async function startRecordingGames() {
  try {
    const { startGameRecords } = await import('./services/games/start')
    startGameRecords()
  } catch {
    setTimeout(startRecordingGames, GAMES_RETRY_MS)
  }
}

const root = document.getElementById('root')
if (!root) throw new Error('Could not find root element to mount to')

listenForDocuments()
await Promise.all([openStore(showStoreError), openSecrets()])
startRecordingGames()
startBackStack()
startRestoringFocus()
watchTextSize()
scrollFromMargins()
createRoot(root).render(
  <ScreenBoundary backLabel="重新启动" onBack={() => location.reload()}>
    <AppRoot />
  </ScreenBoundary>,
)
