import { useAppLanguage } from '~/i18n/useAppLanguage';

/** Changes with the language that queries ask for: live lists start anew then. */
export const useQueryLanguageKey = (): boolean => useAppLanguage() === 'en-US';
