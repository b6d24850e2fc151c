import { messages as firstTexts } from 'orvex-messages/start';
import type { AppLanguage } from './normalizeLanguage';

/** Texts by their keys. */
export type Messages = Readonly<Record<string, string>>;

const sources = {
  'zh-CN': () => import(/* webpackChunkName: "texts-zh" */ 'orvex-messages/zh-CN'),
  'en-US': () => import(/* webpackChunkName: "texts-en" */ 'orvex-messages/en-US'),
};
const loaded: Partial<Record<AppLanguage, Messages>> = {};

export const hasAllTexts = (language: AppLanguage): boolean => language in loaded;

/** All texts of a language; until they are loaded, those of the first screen. */
export const textsOf = (language: AppLanguage): Messages => loaded[language] ?? firstTexts[language];

/** Brings a language's texts into memory, where they stay. Fails when they don't arrive; the next call tries again. */
export async function loadTexts(language: AppLanguage): Promise<void> {
  loaded[language] ??= (await sources[language]()).messages;
}

/** For whoever changes the language later, perhaps without a connection. */
export function loadAllTexts(): void {
  Promise.all([loadTexts('zh-CN'), loadTexts('en-US')]).catch(() => undefined);
}
