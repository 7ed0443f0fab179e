// React renders in tasks, which it starts by messages to itself. If iOS ended the process that delivers them, WebKit
// holds a message back until the next one is sent, but React waits for it: the screen would never change again. React
// uses `setImmediate` instead if it exists. The one below runs a task after a short time if its message is late.
// Import this before React.
export {}

const LATE_AFTER_MS = 100

// Node has no `vendor`.
if (globalThis.navigator?.vendor?.startsWith('Apple')) {
  const tasks: (() => void)[] = []
  let timer: ReturnType<typeof setTimeout> | undefined
  const runTasks = () => {
    // Otherwise the timers of a long rendering would start its tasks, too, and leave less time for painting.
    clearTimeout(timer)
    for (const task of tasks.splice(0)) task()
  }
  const { port1, port2 } = new MessageChannel()
  port1.onmessage = runTasks
  const setImmediate = (task: () => void) => {
    tasks.push(task)
    port2.postMessage(null)
    timer = setTimeout(runTasks, LATE_AFTER_MS)
  }
  Object.assign(globalThis, { setImmediate })
}
