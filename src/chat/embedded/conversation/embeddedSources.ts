import { FLOATING_ASSISTANT_SOURCES } from '~/app/base/conversation/floatingAssistantSources';
import type { ExpertChatSource } from '~/chat/engine/store/assetsSlice';

export type EmbeddedSource = ExpertChatSource | 'hot-topics';

/** The type under which the history files a conversation with each expert. */
export const ASSETS_CHAT_RECORD_TYPE: Record<EmbeddedSource, number> = {
  market: 120,
  stocks: 121,
  holdings: 122,
  'stock-detail': 123,
  'hot-topics': 124,
  meeting: 126,
};

export const isEmbeddedSource = (source: unknown): source is EmbeddedSource =>
  typeof source === 'string' && Object.keys(ASSETS_CHAT_RECORD_TYPE).includes(source);

export const sourceInfo = (source: EmbeddedSource) => FLOATING_ASSISTANT_SOURCES[source];
