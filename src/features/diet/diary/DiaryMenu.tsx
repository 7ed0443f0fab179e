import { Download, Upload } from 'lucide-react'
import { PageMenu } from '@/ui/PageMenu'
import { type DiaryEntry, type DiaryFile, exportDiary, importDiary } from './diaryFile'

export const DiaryMenu = <Entry extends DiaryEntry>({ diary }: { diary: DiaryFile<Entry> }) => (
  <PageMenu
    entries={[
      { icon: Download, label: '导出记录', run: () => exportDiary(diary) },
      { icon: Upload, label: '导入记录', run: () => importDiary(diary), staysOpen: true },
    ]}
  />
)
