import { handleDocumentFileOpened } from '@/features/tools/reader/incomingDocument'
import { moveLoginsToSecrets } from '@/features/tools/terminal/savedConnections'
import { moveModelKeysToSecrets } from '@/services/ai/models'
import { moveProxyPasswordToSecrets } from '@/services/ai/proxyConfig'
import { seedBookmarkLibrary } from '@/services/healing/bookmarkLibrary'
import { moveAccountsToSecrets } from '@/services/vault/totpAccounts'
import { PedometerService } from '@/services/wellness/pedometer'
import { SleepTracker } from '@/services/wellness/sleepTracker'
import { setDocumentHandler } from './deliveredDocuments'

/**
 * Starts services without a screen, saves the default bookmarks at the first start, and moves keys and passwords of
 * earlier versions to the secret store.
 */
export function startBackgroundServices() {
  // Creating it records the launch of the app, from which it estimates last night's sleep.
  SleepTracker.getInstance()
  PedometerService.getInstance().start()
  seedBookmarkLibrary()
  void moveModelKeysToSecrets()
  void moveProxyPasswordToSecrets()
  void moveAccountsToSecrets()
  void moveLoginsToSecrets()
  setDocumentHandler(handleDocumentFileOpened)
}
