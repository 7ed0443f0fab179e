import { Check as CheckIcon, Play, X } from 'lucide-react'
import { useEffect, useState } from 'react'
import { createEngine } from '@/services/games/engine'
import { useGameClock } from '@/services/games/useGameClock'
import { Button } from '@/ui/buttons'
import { Facts } from '@/ui/Facts'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { EmptyState, WaitingLine } from '@/ui/states'
import { latestRequest } from '@/utils/latestRequest'
import ChessWorker from '@/workers/chessWorker?worker'
import XiangqiWorker from '@/workers/xiangqiWorker?worker'
import { AI_CHECKS, type AITestResult, type Engines, runCheck } from './checks'
import { offerToConsole } from './consoleTools'

/** Self-test of the chess and xiangqi engines: runs one check after another. */
export function AITestScreen({ onBack }: { onBack: () => void }) {
  const clock = useGameClock()
  const [engines] = useState<Engines>(() => ({
    chess: createEngine(() => new ChessWorker(), clock),
    xiangqi: createEngine(() => new XiangqiWorker(), clock),
  }))
  const [results, setResults] = useState<readonly AITestResult[]>([])
  const [step, setStep] = useState<string>()
  const [latestResultAt, setLatestResultAt] = useState<Date>()
  useEffect(() => offerToConsole(), [])
  const [request] = useState(latestRequest)
  // React also cleans up effects when another screen covers this one.
  useEffect(
    () => () => {
      request.cancel()
      engines.chess.stop()
      engines.xiangqi.stop()
      setStep(undefined)
    },
    [engines, request],
  )

  const run = async () => {
    const isLatest = request.begin()
    setResults([])
    for (const check of AI_CHECKS) {
      setStep(check.step)
      const result = await runCheck(check, engines)
      if (!isLatest()) return
      setResults((earlier) => [...earlier, result])
      setLatestResultAt(new Date())
    }
    setStep(undefined)
  }
  const startButton = (
    <Button kind="link" icon={Play} busy={step !== undefined} onClick={run} className="large-text:[&_.lucide]:hidden">
      {step === undefined ? '开始测试' : '测试中'}
    </Button>
  )
  return (
    <PageFrame title="可靠性测试" subtitle="AI Battle Reliability" onBack={onBack} actions={startButton}>
      {step === undefined && results.length === 0 && (
        <EmptyState
          emblem="试"
          heading="准备就绪"
          text="点击上方“开始测试”按钮执行完整的 AI 对战可靠性验证，包括 Worker 功能、推理能力及性能指标。"
        />
      )}
      {step !== undefined && <WaitingLine text={`正在执行: ${step}`} className="py-5" />}
      {results.length > 0 && <Report results={results} latestResultAt={latestResultAt} />}
    </PageFrame>
  )
}

type ReportProps = { results: readonly AITestResult[]; latestResultAt: Date | undefined }

function Report({ results, latestResultAt }: ReportProps) {
  const passed = results.filter((result) => result.passed).length
  const totals = {
    总测试: results.length,
    通过: passed,
    失败: results.length - passed,
    通过率: `${Math.round((passed / results.length) * 100)}%`,
  }
  return (
    <>
      <Facts className="py-5" facts={Object.entries(totals).map(([name, value]) => ({ name, value }))} />
      <SectionHead title="详细测试报告" />
      <p className="nums text-faint text-micro">
        COMPLETED AT {latestResultAt?.toLocaleTimeString('zh-CN', { hourCycle: 'h23' })}
      </p>
      <Rows as="ul">
        {results.map((result) => (
          <ResultRow key={result.testName} result={result} />
        ))}
      </Rows>
    </>
  )
}

const ResultRow = ({ result: { testName, passed, details, executionTime } }: { result: AITestResult }) => (
  <Row as="li" className="modal-appear">
    {passed ? <CheckIcon size={18} className="text-jade" /> : <X size={18} className="text-cinnabar" />}
    <RowText note={details}>{testName}</RowText>
    <span className="nums text-right text-label text-soft">
      {executionTime}ms
      <span className={`block text-micro ${passed ? 'text-jade' : 'text-cinnabar'}`}>
        {passed ? 'PASSED' : 'FAILED'}
      </span>
    </span>
  </Row>
)
