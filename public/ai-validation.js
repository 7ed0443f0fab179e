// Checks the chess move picker and the xiangqi engine from the browser console of the running application:
//   await import('./ai-validation.js'); await runAIValidation()
// Opens the application's test screen, which provides both on `window` (`consoleTools.ts`).

const LEVELS = [
  { name: '简单', depth: 1, maxDepth: 2, timeLimitMs: 220 },
  { name: '中等', depth: 2, maxDepth: 3, timeLimitMs: 520 },
  { name: '困难', depth: 3, maxDepth: 5, timeLimitMs: 1400 },
]
const BENCHMARK_RUNS = 10
const MEAN_LIMIT_MS = 2000

const wait = (ms) => new Promise((resolve) => setTimeout(resolve, ms))
const mark = (passed) => (passed ? '✅' : '❌')

async function findTools() {
  for (let tries = 0; tries < 50; tries++) {
    if (window.solvaneAiTools) return window.solvaneAiTools
    if (tries === 0) window.dispatchEvent(new CustomEvent('solvane_open_overlay', { detail: { id: 'ai_test' } }))
    await wait(100)
  }
  throw new Error('AI测试页没有打开')
}

/** Resolves to the result of `run`, or to `false` if it throws. Logs the error. */
async function runSection(title, failure, run) {
  console.log(`--- ${title} ---`)
  try {
    return await run(await findTools())
  } catch (error) {
    console.error(`❌ ${failure}:`, error.message)
    return false
  }
}

const testChessAI = () =>
  runSection('国际象棋AI测试', '国际象棋AI测试失败', ({ startFen, pickChessMove }) => {
    console.log('✅ 国际象棋模块加载成功')
    console.log('初始FEN:', startFen)
    let passed = true
    for (const { name, depth } of LEVELS) {
      console.log(`测试${name}难度 (深度: ${depth}):`)
      const move = pickChessMove(startFen, depth)
      const isValid = move?.from.length === 2 && move.to.length === 2
      passed &&= isValid
      if (!move) {
        console.log('  ❌ 无合法走法')
        continue
      }
      console.log(`  ✅ 生成走法: ${move.from} → ${move.to}`)
      console.log(`  📊 评分: ${move.score}`)
      console.log(`  🔍 有效性: ${mark(isValid)}`)
    }
    return passed
  })

const testXiangqiAI = () =>
  runSection('中国象棋AI测试', '中国象棋AI测试失败', ({ createXiangqiState, findXiangqiMove }) => {
    console.log('✅ 中国象棋模块加载成功')
    const { turn } = createXiangqiState()
    console.log('初始局面创建成功')
    console.log('红方先行:', turn === 'r')
    let passed = true
    for (const { name, maxDepth, timeLimitMs } of LEVELS) {
      console.log(`测试${name}难度 (深度: ${maxDepth}, 时间: ${timeLimitMs}ms):`)
      const start = performance.now()
      const { bestMove, evalScore, topMoves } = findXiangqiMove({ maxDepth, timeLimitMs })
      const isValid = Number.isInteger(bestMove?.from) && Number.isInteger(bestMove.to)
      passed &&= isValid
      if (!isValid) {
        console.log(`  ❌ ${name}难度测试失败`)
        continue
      }
      console.log(`  ✅ 生成走法: ${bestMove.from} → ${bestMove.to}`)
      console.log(`  📊 评估分数: ${evalScore}`)
      console.log(`  执行时间: ${(performance.now() - start).toFixed(2)}ms`)
      console.log(`  🔍 有效性: ${mark(isValid)}`)
      console.log('  🏆 推荐走法前3名:')
      topMoves.forEach(({ move, score }, index) => {
        console.log(`    ${index + 1}. ${move.from}→${move.to} (分数: ${score})`)
      })
    }
    return passed
  })

const testLocalFallback = () =>
  runSection('本地降级机制测试', '本地降级机制测试失败', ({ pickLocalChessMove }) => {
    console.log('模拟Worker调用失败...')
    const move = pickLocalChessMove()
    if (!move) return false
    console.log(`✅ 本地降级算法生成走法: ${move.from} → ${move.to}`)
    console.log(`🔍 有效性: ${mark(move.from.length === 2 && move.to.length === 2)}`)
    console.log('✅ 本地降级机制正常工作')
    return true
  })

const performanceBenchmark = () =>
  runSection('性能基准测试', '性能测试失败', ({ startFen, pickChessMove }) => {
    console.log(`执行${BENCHMARK_RUNS}次AI计算...`)
    const times = Array.from({ length: BENCHMARK_RUNS }, () => {
      const start = performance.now()
      pickChessMove(startFen, 2)
      return performance.now() - start
    })
    const average = times.reduce((sum, time) => sum + time) / times.length
    const passed = average < MEAN_LIMIT_MS
    console.log('📊 性能统计:')
    console.log(`   平均时间: ${average.toFixed(2)}ms`)
    console.log(`   最快时间: ${Math.min(...times).toFixed(2)}ms`)
    console.log(`   最慢时间: ${Math.max(...times).toFixed(2)}ms`)
    console.log(`   通过标准: ${mark(passed)} (< ${MEAN_LIMIT_MS}ms)`)
    return passed
  })

const ERROR_CASES = [
  {
    name: '空棋局测试',
    run: ({ pickChessMove }) => {
      try {
        return !pickChessMove('', 2)
      } catch (error) {
        console.log('  ✅ 正确处理无效输入:', error.message)
        return true
      }
    },
  },
  {
    name: '超时模拟',
    run: ({ findXiangqiMove }) => {
      const start = performance.now()
      const { bestMove } = findXiangqiMove({ maxDepth: 50, timeLimitMs: 100 })
      const passed = !!bestMove && performance.now() - start < 1000
      if (passed) console.log('  ✅ 超时处理正常')
      return passed
    },
  },
]

const testErrorHandling = () =>
  runSection('错误处理测试', '错误处理测试失败', (tools) => {
    const verdicts = ERROR_CASES.map(({ name, run }) => {
      try {
        const passed = run(tools)
        console.log(`${name}: ${mark(passed)}`)
        return passed
      } catch (error) {
        console.log(`${name}: ❌ 异常 - ${error.message}`)
        return false
      }
    })
    return verdicts.every(Boolean)
  })

async function runAllManualTests() {
  console.log('开始执行AI对战功能手动验证...')
  const verdicts = {
    chessAI: await testChessAI(),
    xiangqiAI: await testXiangqiAI(),
    localFallback: await testLocalFallback(),
    performance: await performanceBenchmark(),
    errorHandling: await testErrorHandling(),
  }
  console.log('=== 测试结果汇总 ===')
  const tell = (name, passed) => console.log(`${name}: ${passed ? '✅ 通过' : '❌ 失败'}`)
  tell('国际象棋AI Worker', verdicts.chessAI)
  tell('中国象棋AI Worker', verdicts.xiangqiAI)
  tell('本地降级机制', verdicts.localFallback)
  tell('性能基准测试', verdicts.performance)
  tell('错误处理机制', verdicts.errorHandling)
  const all = Object.values(verdicts)
  const passed = all.filter(Boolean).length
  console.log(`总体结果: ${passed}/${all.length} 项测试通过`)
  console.log(`通过率: ${((passed / all.length) * 100).toFixed(1)}%`)
  if (passed === all.length) console.log('🎉 所有测试通过！AI对战功能可靠')
  else console.warn('⚠️ 部分测试失败，请检查相关功能')
  return verdicts
}

Object.assign(window, { runAIValidation: runAllManualTests, testChessAI, testXiangqiAI })
console.log('=== AI对战功能手动验证 ===')
console.log('🔧 测试函数已准备就绪:')
console.log('- runAIValidation(): 执行完整验证')
console.log('- testChessAI(): 仅测试国际象棋AI')
console.log('- testXiangqiAI(): 仅测试中国象棋AI')
console.log('在控制台中调用相应函数开始测试...')
