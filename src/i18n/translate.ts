import i18next, { type TOptions } from 'i18next';
import { initReactI18next } from 'react-i18next';
import { textsOf } from './loadTexts';
import type { AppLanguage } from './normalizeLanguage';

/** Looked into at each text: more of them arrive while the page runs. */
const tableOf = (language: AppLanguage) => ({
  get translation() {
    return textsOf(language);
  },
});

export function initTranslations(language: AppLanguage): void {
  void i18next.use(initReactI18next).init({
    resources: { 'zh-CN': tableOf('zh-CN'), 'en-US': tableOf('en-US') },
    lng: language,
    fallbackLng: 'zh-CN',
    load: 'currentOnly',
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
