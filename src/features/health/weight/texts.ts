import { HEIGHT_CM, WEIGHT_KG } from '@/services/wellness/bodyMetrics'

export const IMPOSSIBLE_HEIGHT = `请输入合理的身高（${HEIGHT_CM.join('-')} cm）`
export const IMPOSSIBLE_WEIGHT = `请输入合理的体重（${WEIGHT_KG.join('-')} kg）`
