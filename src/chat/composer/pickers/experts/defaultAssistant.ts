import type { ComposerExpert } from '../ProjectScope';

/** An entry of the expert lists: an expert, or the default assistant. */
export type ExpertEntry = ComposerExpert & { isOrvexDefault?: boolean };

const DEFAULT_ASSISTANT = '__orvex_agent__';

export const defaultAssistant = (description: string): ExpertEntry => ({
  isOrvexDefault: true,
  canonicalName: DEFAULT_ASSISTANT,
  name: 'Orvex',
  description,
});

/** The service may list the assistant among its experts. */
export function isDefaultAssistant({ isOrvexDefault, name, canonicalName }: ExpertEntry): boolean {
  const known = (name || canonicalName || '').trim().toLowerCase();
  return isOrvexDefault === true || ['orvex', 'zolt orvex', DEFAULT_ASSISTANT].includes(known);
}

export const expertLabel = ({ name, alias, canonicalName }: ExpertEntry): string =>
  name || alias || canonicalName || '';
