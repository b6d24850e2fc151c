import { withChatRuntimeClient } from './engine/client/withChatRuntimeClient';

/** The whole conversation with an agent, for screens of other areas that show one. */
export const loadChatPage = () =>
  withChatRuntimeClient(() => import('./screen/ChatPage').then((m) => m.ChatPage));
