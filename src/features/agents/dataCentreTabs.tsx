import { UpcomingNotice } from '@/blocks/overlays/UpcomingScreen'

/** The tabs of the data centre that belong to the chat agents, which are not there yet. */
export const KnowledgeBaseManager = () => <UpcomingNotice title="本地知识库" />
export const SavedContentScreen = () => <UpcomingNotice title="内容收藏" />
