/** Exports the growth report as a text file, and shares a message about the insights. */

import { copyText } from '@/platform/clipboard'
import { hasShareSheet, saveFile, shareText } from '@/platform/files'
import { isNativeShell } from '@/platform/shell'
import { describeFailure } from '@/services/failures'
import { SERVICE_URLS } from '@/services/serviceUrls'
import { alertDialog, toast } from '@/ui/notices'
import { getDateKey } from '@/utils/days'
import { getDisplayName } from '../ProfileAvatar'
import type { ChildProfile, InfantMilestone } from '../records/familyRecords'
import { getLifeStageLabel } from '../records/stages'

const MILESTONE_STATES: Record<InfantMilestone['status'], string> = {
  completed: '已达成',
  in_progress: '追踪中',
  pending: '待完成',
}

/** Contains only saved records, not the sample data of the dashboard. Saved sample measurements are marked. */
function formatGrowthReport(child: ChildProfile): string {
  const { milestones = [], adultCapabilities = {} } = child.extraConfig ?? {}
  const parts: readonly (readonly [title: string, lines: readonly string[]])[] = [
    [
      '测量记录',
      child.growthRecords.map(
        ({ date, height_cm, weight_kg, isSample }) =>
          `${date || '日期未填'}  身高 ${height_cm || '-'} cm  体重 ${weight_kg || '-'} kg${isSample ? '（示例）' : ''}`,
      ),
    ],
    [
      '发育里程碑',
      milestones.map(({ name, status, date }) => [name, MILESTONE_STATES[status], date].filter(Boolean).join('  ')),
    ],
    ['能力图谱', Object.entries(adultCapabilities).map(([name, level]) => `${name}  ${level}`)],
  ]
  const sections = parts.filter(([, lines]) => lines.length > 0).map(([title, lines]) => [title, ...lines])
  const heading = [
    '成长报告',
    `昵称：${getDisplayName(child)}`,
    `阶段：${getLifeStageLabel(child.currentStage)}`,
    `日期：${getDateKey()}`,
  ]
  const paragraphs = [heading, ...(sections.length > 0 ? sections : [['还没有测量、里程碑或能力的记录。']])]
  return paragraphs.map((lines) => `${lines.join('\n')}\n`).join('\n')
}

export async function exportGrowthReport(child: ChildProfile) {
  const date = getDateKey()
  console.log('Exporting report:', { child: child.nickname, stage: child.currentStage, date, achievements: '...' })
  try {
    const isSaved = await saveFile(`growth_report_${date}.txt`, formatGrowthReport(child), 'text/plain;charset=utf-8')
    if (isSaved) toast('报告导出成功')
  } catch (error) {
    toast(describeFailure(error, '导出失败'), { tone: 'warning' })
  }
}

/** Without a share sheet, a link is copied instead, which needs a configured URL. */
export const canShareGrowthReport = () => hasShareSheet() || !!SERVICE_URLS.growthShare

export async function shareGrowthReport({ id, nickname }: ChildProfile) {
  if (!hasShareSheet()) {
    const isCopied = await copyText(`${SERVICE_URLS.growthShare}/growth/${id}`)
    return alertDialog(isCopied ? '分享链接已复制到剪贴板' : '链接没有复制成功，请再试一次')
  }
  const outcome = await shareText(
    `${nickname} 的成长仪表 | Solvane`,
    `快来看看 ${nickname} 的精彩成长瞬间与成长仪表图！`,
    // In the shell, the page has a local URL, which nobody else can open.
    isNativeShell() ? undefined : location.href,
  )
  // Also said if the share sheet failed: either way, nothing was shared, and the user can try again.
  if (outcome !== 'shared') await alertDialog('分享已取消')
}
