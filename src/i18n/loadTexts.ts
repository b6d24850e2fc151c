import type { AppLanguage } from './normalizeLanguage';

/** The texts of a language, at the places of their keys in `orvex-messages/keys`; null where it has none. */
export type Texts = readonly (string | null)[];

const sources = {
  'zh-CN': () => import(/* webpackChunkName: "texts-zh" */ 'orvex-messages/zh-CN'),
  'en-US': () => import(/* webpackChunkName: "texts-en" */ 'orvex-messages/en-US'),
};
const loaded: Partial<Record<AppLanguage, Texts>> = {};

export const loadedTexts = (language: AppLanguage): Texts | undefined => loaded[language];

/** Brings a language's texts into memory, where they stay. Fails when they don't arrive; the next call tries again. */
export async function loadTexts(language: AppLanguage): Promise<void> {
  loaded[language] ??= (await sources[language]()).texts;
}

/** For whoever changes the language later, perhaps without a connection: the start brings only the one in use. */
export function loadAllTexts(): void {
  Promise.all([loadTexts('zh-CN'), loadTexts('en-US')]).catch(() => undefined);
}
