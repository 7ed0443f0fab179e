/** Both name the limits `HEIGHT_CM` and `WEIGHT_KG` of the body metrics. */
export const IMPOSSIBLE_HEIGHT = '请输入合理的身高（50-250 cm）'
export const IMPOSSIBLE_WEIGHT = '请输入合理的体重（20-300 kg）'
