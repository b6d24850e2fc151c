import { getAppLanguage } from '~/i18n/appLanguage';

const trimmed = (value: unknown) => String(value ?? '').trim();

/**
 * The text of the current language, else of the other one. In a list, ask for the language once and pass it, since
 * each question for it goes to the host.
 */
export function pickLocalized(zh: unknown, en: unknown, isEnglish = getAppLanguage() === 'en-US'): string {
  return isEnglish ? trimmed(en) || trimmed(zh) : trimmed(zh) || trimmed(en);
}
