/** Privacy note for screens with health data. */
export const HEALTH_DATA_NOTE = '健康数据保存在本机；使用 AI 功能时，相关信息会发送给所选的 AI 服务。'
