import { Check } from 'lucide-react'
import { MBTI_TYPES } from '@/services/catalogue/mbtiTypes'
import { Modal } from '@/ui/Modal'

type MbtiPickerModalProps = {
  isOpen: boolean
  onClose: () => void
  currentMBTI: string
  onSelect: (type: string) => void
}

export function MbtiPickerModal({ isOpen, onClose, currentMBTI, onSelect }: MbtiPickerModalProps) {
  if (!isOpen) return null
  return (
    <Modal title="选择 MBTI 类型" onClose={onClose}>
      <div role="radiogroup" aria-label="MBTI 类型" className="grid grid-cols-2 gap-2 pb-2">
        {MBTI_TYPES.map(({ type, name, icon, description }) => (
          <button
            key={type}
            type="button"
            role="radio"
            aria-checked={type === currentMBTI}
            className="choice flex-col items-start gap-0.5 px-3 py-3 text-left"
            onClick={() => {
              onSelect(type)
              onClose()
            }}
          >
            <span className="flex w-full items-center gap-2 text-body">
              <span className="emoji" aria-hidden>
                {icon}
              </span>
              <span className="flex-1 font-medium">{type}</span>
              {type === currentMBTI && <Check size={16} />}
            </span>
            <span>{name}</span>
            <span className="line-clamp-2 text-label text-faint">{description}</span>
          </button>
        ))}
      </div>
    </Modal>
  )
}
