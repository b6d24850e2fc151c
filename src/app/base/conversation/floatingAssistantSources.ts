type AssistantSourceName = 'holdings' | 'stocks' | 'market' | 'stock-detail' | 'hot-topics' | 'meeting';

interface FloatingAssistantSource {
  titleKey: string;
  /** The hint in the empty message box. */
  ghostHintKey: string;
  activeSubAgent?: string;
}

/** How the assistant that floats over a screen presents itself there. */
export const FLOATING_ASSISTANT_SOURCES: Record<AssistantSourceName, FloatingAssistantSource> = {
  holdings: { titleKey: 'assetsExpertHoldings', ghostHintKey: 'assetsGhostHintHoldings' },
  stocks: { titleKey: 'assetsExpertStocks', ghostHintKey: 'assetsGhostHintStocks' },
  market: { titleKey: 'assetsExpertMarket', ghostHintKey: 'assetsGhostHintMarket' },
  'stock-detail': { titleKey: 'assetsExpertStockDetail', ghostHintKey: 'assetsGhostHintStockDetail' },
  'hot-topics': { titleKey: 'assetsExpertHotTopics', ghostHintKey: 'assetsGhostHintHotTopics' },
  meeting: {
    titleKey: 'meeting.chat.title',
    ghostHintKey: 'meeting.chat.placeholder',
    activeSubAgent: 'meeting',
  },
};
