import { announce } from '@/ui/notices'

/** Has a screen reader say where the selected piece can move; others see it on the board. */
export const announceTargets = (squares: readonly string[]) =>
  announce(squares.length > 0 ? `已选中，可走 ${squares.join('、')}` : '已选中，当前无合法走法')

export const announceDeselection = () => announce('已取消选择')

/** For the end of a square's name. */
export const describeMarks = (isSelected: boolean, isTarget: boolean) =>
  `${isSelected ? '，已选中' : ''}${isTarget ? '，可走' : ''}`
