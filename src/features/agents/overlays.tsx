import { object, optional, string } from 'valibot'
import { type OverlayTable, overlay } from '@/blocks/overlays/overlay'

export const agentsOverlays = {
  agent_chat: overlay(
    async () => (await import('./chat/AgentChatScreen')).AgentChatScreen,
    ({ profile, onUpdateProfile, onBack, params }) => ({
      profile,
      onUpdateProfile,
      onBack,
      initialAgentId: params.agentId,
      initialSeedText: params.seedText,
    }),
    { fullHeight: true, params: object({ agentId: optional(string()), seedText: optional(string()) }) },
  ),
  knowledge_import: overlay(
    async () => (await import('./knowledge/KnowledgeImportWizard')).KnowledgeImportWizard,
    ({ onBack, params }) => ({ collectionId: params.collectionId, onSuccess: onBack, onCancel: onBack }),
    { back: 'pop', params: object({ collectionId: string() }) },
  ),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof agentsOverlays> {}
}
