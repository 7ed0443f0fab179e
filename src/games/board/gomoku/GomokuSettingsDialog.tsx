import { Button } from '@/ui/buttons'
import { ChoiceGroup } from '@/ui/fields'
import { Modal } from '@/ui/Modal'
import type { GomokuColour, GomokuDifficulty } from './gomokuRules'
import { GOMOKU_DIFFICULTIES } from './gomokuStats'

type GomokuSettingsDialogProps = {
  difficulty: GomokuDifficulty
  playerColor: GomokuColour
  onDifficultyChange: (difficulty: GomokuDifficulty) => void
  onPlayerColorChange: (colour: GomokuColour) => void
  onClose: () => void
}

const DIFFICULTY_OPTIONS = GOMOKU_DIFFICULTIES.map(({ id, name }) => ({ value: id, label: name }))
const COLOUR_OPTIONS = [
  { value: 'black', label: '黑子先行' },
  { value: 'white', label: '白子后行' },
] as const

/** What is chosen here takes effect at once; only the size of the board waits for the next game. */
export const GomokuSettingsDialog = ({
  difficulty,
  playerColor,
  onDifficultyChange,
  onPlayerColorChange,
  onClose,
}: GomokuSettingsDialogProps) => (
  <Modal title="游戏设置" onClose={onClose} footer={<Button onClick={onClose}>确认</Button>}>
    <h3 className="mb-2 text-small text-soft">AI难度</h3>
    <ChoiceGroup
      label="AI难度"
      className="grid-cols-3"
      value={difficulty}
      options={DIFFICULTY_OPTIONS}
      onChange={onDifficultyChange}
    />
    <h3 className="mt-6 mb-2 text-small text-soft">执子颜色</h3>
    <ChoiceGroup label="执子颜色" value={playerColor} options={COLOUR_OPTIONS} onChange={onPlayerColorChange} />
  </Modal>
)
