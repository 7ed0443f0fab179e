import { Button } from '@/ui/buttons'
import { ChoiceGroup } from '@/ui/fields'
import { Modal } from '@/ui/Modal'
import type { GomokuColour, GomokuDifficulty } from './rules'
import { GOMOKU_DIFFICULTIES } from './stats'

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

/** Changes apply at once, except the board size of a difficulty, which applies to the next game. */
export const GomokuSettingsDialog = ({
  difficulty,
  playerColor,
  onDifficultyChange,
  onPlayerColorChange,
  onClose,
}: GomokuSettingsDialogProps) => (
  <Modal title="游戏设置" onClose={onClose} footer={<Button onClick={onClose}>确认</Button>}>
    <ChoiceGroup
      label="AI难度"
      showLabel
      className="grid-cols-3"
      value={difficulty}
      options={DIFFICULTY_OPTIONS}
      onChange={onDifficultyChange}
    />
    <div className="mt-6">
      <ChoiceGroup
        label="执子颜色"
        showLabel
        value={playerColor}
        options={COLOUR_OPTIONS}
        onChange={onPlayerColorChange}
      />
    </div>
  </Modal>
)
