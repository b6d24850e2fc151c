import { translate } from '~/i18n/translate';
import type { EmbeddedSource } from './conversation/embeddedSources';

/** A question to begin with: the full text goes into the message box. */
export interface GuidePrompt {
  id: string;
  title: string;
  prompt: string;
}

/** How an expert introduces himself to somebody who hasn't asked anything yet. */
export interface ExpertGuide {
  title: string;
  slogan: string;
  description: string;
  /** Subjects with questions of their own. */
  categories: { id: string; title: string; description: string; prompts: GuidePrompt[] }[];
  prompts: GuidePrompt[];
}

type GuidedSource = Exclude<EmbeddedSource, 'meeting'>;

/** The part of the message keys that belongs to the expert, and his subjects. */
const ASSETS_AI_GUIDES: Record<GuidedSource, { expert: string; subjects: string[] }> = {
  holdings: { expert: 'Holdings', subjects: ['Health', 'Risk'] },
  stocks: { expert: 'Stocks', subjects: ['Screening', 'Thesis', 'Plan'] },
  market: { expert: 'Market', subjects: ['Trend', 'Rotation', 'Risk'] },
  'stock-detail': { expert: 'StockDetail', subjects: ['Valuation', 'Fundamentals', 'Catalyst'] },
  'hot-topics': { expert: 'HotTopics', subjects: ['Signal', 'Beneficiaries', 'Risk'] },
};

export function buildExpertGuide(source: GuidedSource): ExpertGuide {
  const { expert, subjects } = ASSETS_AI_GUIDES[source];
  const text = (name: string) => translate(`assetsAiGuideExpert${expert}${name}`);
  return {
    title: text('Name'),
    slogan: text('Slogan'),
    description: text('Description'),
    categories: subjects.map((subject) => {
      const id = subject.toLowerCase();
      return {
        id,
        title: text(`${subject}Title`),
        description: text(`${subject}Description`),
        prompts: [1, 2].map((number) => ({
          id: `${source}-${id}-${number}`,
          title: text(`${subject}Prompt${number}Title`),
          prompt: text(`${subject}Prompt${number}`),
        })),
      };
    }),
    prompts: [],
  };
}
