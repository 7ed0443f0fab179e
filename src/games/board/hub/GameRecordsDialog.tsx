import { Modal } from '@/ui/Modal'
import { Chip } from '@/ui/measures'
import { Row, Rows, RowText } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { type RecordedGameId, useGamesHubStats } from './gamesHubStats'
import { describeRecords } from './recordTexts'

const TEXTS: Readonly<Record<RecordedGameId, { title: string; empty: string; emblem: string }>> = {
  xiangqi: { title: '象棋对战记录', empty: '暂无对战记录', emblem: '弈' },
  gomoku: { title: '五子棋对战记录', empty: '暂无对战记录', emblem: '弈' },
  sudoku: { title: '数独挑战记录', empty: '暂无挑战记录', emblem: '数' },
}

export function GameRecordsDialog({ game, onClose }: { game: RecordedGameId; onClose: () => void }) {
  const { title, empty, emblem } = TEXTS[game]
  const records = describeRecords[game](useGamesHubStats().records)
  return (
    <Modal title={title} onClose={onClose}>
      {records.length === 0 && <EmptyState emblem={emblem} heading={empty} />}
      <Rows as="ul">
        {records.map(({ id, date, result, tint, lines: [first, second] }) => (
          <Row key={id} as="li">
            <RowText
              note={
                <>
                  {first}
                  <br />
                  {second}
                </>
              }
            >
              {date}
            </RowText>
            <Chip tint={tint}>{result}</Chip>
          </Row>
        ))}
      </Rows>
    </Modal>
  )
}
