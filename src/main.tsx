import { createRoot } from 'react-dom/client'
import { AppRoot } from './app/AppRoot'
import { openStore } from './platform/keyValueStore'
import { openSecrets } from './platform/secretStore'
import { startGameRecords } from './services/games/start'
import { startBackStack } from './ui/hooks/backStack'
import { toast } from './ui/notices'
import './ui/theme/theme.css'

const root = document.getElementById('root')
if (!root) throw new Error('Could not find root element to mount to')

let warned = false
/** Said once: every further write would fail for the same reason. */
const warnOfFullStore = () => {
  if (warned) return
  warned = true
  toast('存储空间已满，刚才的内容还没有保存。请在「用户 · 数据/知识」导出备份并清理。', { tone: 'warning' })
}

await Promise.all([openStore(warnOfFullStore), openSecrets()])
startGameRecords()
startBackStack()
createRoot(root).render(<AppRoot />)
