import { type OverlayTable, upcoming } from '@/blocks/overlays/overlay'

export const agentsOverlays = {
  agent_chat: upcoming('智能体对话'),
} satisfies OverlayTable
