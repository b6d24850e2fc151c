import i18next, { type TOptions } from 'i18next';
import { catalogue } from 'orvex-messages';
import { initReactI18next } from 'react-i18next';
import type { AppLanguage } from './normalizeLanguage';

type Messages = Record<string, string>;

/** A language lacks the keys that are null in it, so that the fallback language can answer. */
function messageTables(): { zhCN: Messages; enUS: Messages } {
  const zhCN: Messages = {};
  const enUS: Messages = {};
  for (const key in catalogue) {
    const [zh, en] = catalogue[key];
    if (zh !== null) zhCN[key] = zh;
    if (en !== null) enUS[key] = en;
  }
  return { zhCN, enUS };
}

export function initTranslations(language: AppLanguage): void {
  const { zhCN, enUS } = messageTables();
  void i18next.use(initReactI18next).init({
    resources: { 'zh-CN': { translation: zhCN }, 'en-US': { translation: enUS } },
    lng: language,
    fallbackLng: 'zh-CN',
    initAsync: false,
    // Keys are flat: a dot or a colon in them is an ordinary character.
    keySeparator: false,
    nsSeparator: false,
    interpolation: { escapeValue: false, skipOnVariables: true },
    // A placeholder without a value stays readable in the text.
    missingInterpolationHandler: (_text, match: RegExpExecArray) => match[0],
  });
}

/**
 * The text of a key in the current language, else in Chinese, else the key itself. The second argument fills the
 * placeholders, or is the text to show when no table holds the key.
 */
export function translate(key: string | number | null | undefined, options?: TOptions | string): string {
  if (key === null || key === undefined || key === '') return '';
  const name = String(key);
  return typeof options === 'string' ? i18next.t(name, options) : i18next.t(name, blankToEmpty(options));
}

/** A value that is there but empty fills its placeholder with nothing. */
function blankToEmpty(options: TOptions | undefined): TOptions {
  if (!options) return {};
  const values: TOptions = {};
  for (const name of Object.keys(options)) values[name] = options[name] ?? '';
  return values;
}

/** "zh-CN" gives "zh": services want the short code. */
export function baseLanguageCode(language: string): string;
export function baseLanguageCode<T>(language: T): T;
export function baseLanguageCode(language: unknown): unknown {
  return typeof language === 'string' ? language.split('-')[0] : language;
}
