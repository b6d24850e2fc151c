import type { A2AClient } from './A2AClient';
import { selectA2AClient } from '../store/a2aSelectors';
import { a2aActions } from '../store/a2aSlice';
import { appStore } from '../store/store';

const currentClient = () => selectA2AClient(appStore.getState());

async function installClient(): Promise<A2AClient> {
  const { createAgentClient } = await import(/* webpackChunkName: "chat-runtime" */ './createAgentClient');
  // A screen may have installed its own meanwhile.
  const client = currentClient() ?? createAgentClient();
  appStore.dispatch(a2aActions.setA2AClient(client));
  return client;
}

let installing: Promise<A2AClient> | undefined;

/** The store's client, loaded and installed when there is none. */
export function ensureChatRuntimeClient(): Promise<A2AClient> {
  const client = currentClient();
  if (client) return Promise.resolve(client);
  installing ??= installClient().finally(() => {
    installing = undefined;
  });
  return installing;
}

/** Loads a screen that hosts a chat side by side with the client it needs. */
export async function withChatRuntimeClient<Screen>(loadScreen: () => Promise<Screen>): Promise<Screen> {
  const [screen] = await Promise.all([loadScreen(), ensureChatRuntimeClient()]);
  return screen;
}
