import { isAndroidShell, shellPlugin } from './shell'

interface PermissionsPlugin {
  check(permission: { name: string }): Promise<{ granted: boolean }>
  request(permission: { name: string }): Promise<{ granted: boolean }>
}

/**
 * Resolves to whether an Android permission is granted, asking the user if necessary; `true` on other systems or
 * without the plugin.
 */
export async function requestAndroidPermission(name: string): Promise<boolean> {
  if (!isAndroidShell()) return true
  const permissions = shellPlugin<PermissionsPlugin>('Permissions')
  if (!permissions) {
    console.warn('The shell has no permissions plugin; continuing without', name)
    return true
  }
  try {
    return (await permissions.check({ name })).granted || (await permissions.request({ name })).granted
  } catch (error) {
    console.error('Permission request failed', error)
    return false
  }
}
