import { readText, writeText } from '@/platform/keyValueStore'

/** The version of this build. Increase both values for each published version. */
export const BUILT_IN_VERSION_NAME = '2.4'
export const BUILT_IN_VERSION_CODE = 6

const INSTALLED_CODE = 'solvane_last_installed_version_v1'
const INSTALLED_NAME = 'solvane_last_installed_version_name_v1'

export const getAppVersionCode = () => BUILT_IN_VERSION_CODE

/** The name that the update server last gave for this version code; otherwise the built-in one. */
export function getAppVersionName(): string {
  const known = readText(INSTALLED_CODE) === String(BUILT_IN_VERSION_CODE) && readText(INSTALLED_NAME)
  return known || BUILT_IN_VERSION_NAME
}

export function saveInstalledVersion(code: number, name: string) {
  void writeText(INSTALLED_CODE, String(code))
  void writeText(INSTALLED_NAME, name)
}
