import { UpcomingNotice } from '@/blocks/overlays/UpcomingScreen'

/** The tab of the data centre where agents are made, which is not there yet. */
export const AgentManager = (_props: { onChat: (agentId: string) => void }) => <UpcomingNotice title="智能体管理" />
