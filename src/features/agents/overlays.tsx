import { object, optional, string } from 'valibot'
import { type OverlayTable, upcoming } from '@/blocks/overlays/overlay'

export const agentsOverlays = {
  agent_chat: upcoming('智能体对话', {
    params: object({ agentId: optional(string()), seedText: optional(string()) }),
  }),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof agentsOverlays> {}
}
