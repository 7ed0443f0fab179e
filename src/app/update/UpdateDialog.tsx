import type { UpdateInfo } from '@/services/update/updateService'
import { Button } from '@/ui/buttons'
import { Modal } from '@/ui/Modal'
import { Bar } from '@/ui/measures'
import { ErrorLine } from '@/ui/states'
import { formatFileSize } from '@/utils/fileSize'
import { useUpdate } from './useUpdate'

/** Offers a newer version. A forced update can't be closed, only retried if it fails or is cancelled. */
export function UpdateDialog({ info, onClose }: { info: UpdateInfo; onClose: () => void }) {
  const { state, progress, error, start } = useUpdate(info, onClose)
  const percent = progress ? Math.round((progress.downloaded / progress.total) * 100) : 0
  const waiting = state === 'downloading' || state === 'installing'
  return (
    <Modal
      kind="dialog"
      title={`发现新版本 v${info.versionName}`}
      locked={info.forceUpdate}
      onClose={onClose}
      footer={
        waiting ? (
          <Button busy>{state === 'installing' ? '安装中...' : '下载中...'}</Button>
        ) : (
          <>
            {!info.forceUpdate && <Button onClick={onClose}>以后再说</Button>}
            <Button kind="primary" onClick={start}>
              立即更新
            </Button>
          </>
        )
      }
    >
      <div className="flex items-center gap-4 pt-2">
        <img src={`${import.meta.env.BASE_URL}icon.svg`} alt="" className="size-14" />
        <p className="text-small text-soft">发布日期: {info.releaseDate}</p>
      </div>
      <section className="mt-5 border-line border-y py-4">
        <h3 className="mb-2 text-small text-soft">更新日志</h3>
        <p className="whitespace-pre-line text-small">{info.releaseNotes}</p>
      </section>
      {state === 'downloading' && (
        <div className="mt-5 text-small">
          <p className="mb-2 flex justify-between">
            下载中...<span className="nums">{percent}%</span>
          </p>
          <Bar label="下载进度" percent={percent} tint="azure" />
          {progress && (
            <p className="nums mt-2 text-label text-faint">
              {formatFileSize(progress.downloaded, 2)} / {formatFileSize(progress.total, 2)}
            </p>
          )}
        </div>
      )}
      {state === 'installing' && (
        <p role="status" className="mt-5 text-small">
          <span className="text-jade">下载完成</span>
          <span className="ml-2 text-soft">准备安装...</span>
        </p>
      )}
      {state === 'error' && <ErrorLine text={error} className="mt-5" />}
    </Modal>
  )
}
