const SAME_INPUT_MS = 300

let lastKeyTime = Number.NEGATIVE_INFINITY
let lastClickTime = Number.NEGATIVE_INFINITY
let isByScreenReader = false

/** Whether the last click came from the screen reader of a phone, which needs more time for everything. */
export const isClickedByScreenReader = () => isByScreenReader

const noteKey = ({ timeStamp }: Event) => {
  lastKeyTime = timeStamp
}

function noteClick({ timeStamp, detail, buttons }: MouseEvent) {
  const isSameInput = timeStamp - lastClickTime < SAME_INPUT_MS
  lastClickTime = timeStamp
  // A tap on a label also clicks its field, and a script may click a hidden file field.
  if (isSameInput) return
  // Keys, too, click without a finger, also Enter in a text field.
  const isByKey = timeStamp - lastKeyTime < SAME_INPUT_MS
  // Android's screen reader sets `buttons`, others leave `detail` at 0. A finger does neither.
  isByScreenReader = !isByKey && (detail === 0 || buttons > 0)
}

globalThis.addEventListener?.('keydown', noteKey, { capture: true })
globalThis.addEventListener?.('keyup', noteKey, { capture: true })
globalThis.addEventListener?.('click', noteClick, { capture: true })
