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

/** An expert's guide: its part of the message keys, and the subjects that it offers questions on. */
export const ASSETS_AI_GUIDES: Record<
  Exclude<EmbeddedSource, 'meeting'>,
  { expert: string; subjects: string[] }
> = {
  holdings: { expert: 'Holdings', subjects: ['Health', 'Risk'] },
  stocks: { expert: 'Stocks', subjects: ['Screening', 'Thesis', 'Plan'] },
  market: { expert: 'Market', subjects: ['Trend', 'Rotation', 'Risk'] },
  'stock-detail': { expert: 'StockDetail', subjects: ['Valuation', 'Fundamentals', 'Catalyst'] },
  'hot-topics': { expert: 'HotTopics', subjects: ['Signal', 'Beneficiaries', 'Risk'] },
};
