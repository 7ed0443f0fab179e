import { createRoot } from 'react-dom/client'
import { AppRoot } from './app/AppRoot'
import { ScreenBoundary } from './app/navigation/ScreenBoundary'
import { openStore, type StoreTrouble } from './platform/keyValueStore'
import { openSecrets } from './platform/secretStore'
import { startBackStack } from './ui/hooks/backStack'
import { alertDialog, toast } from './ui/notices'
import './ui/theme/theme.css'

const GAMES_AGAIN_MS = 5000

/** The splash lasts longer than this takes, so the records listen before any game can open. */
async function startGames() {
  try {
    const { startGameRecords } = await import('./services/games/start')
    startGameRecords()
  } catch {
    setTimeout(startGames, GAMES_AGAIN_MS)
  }
}

const root = document.getElementById('root')
if (!root) throw new Error('Could not find root element to mount to')

const warnOfTrouble = (trouble: StoreTrouble) => {
  if (trouble === 'closed')
    return void alertDialog('本地数据没有打开', '这次填写的内容不会保存。请关闭应用，再重新打开。')
  // Said each time, so that no later refusal passes for a success.
  toast('存储空间已满，刚才的内容还没有保存。请在「用户 · 数据/知识」导出备份并清理。', { tone: 'warning' })
}

await Promise.all([openStore(warnOfTrouble), openSecrets()])
startGames()
startBackStack()
createRoot(root).render(
  <ScreenBoundary backLabel="重新启动" onBack={() => location.reload()}>
    <AppRoot />
  </ScreenBoundary>,
)
