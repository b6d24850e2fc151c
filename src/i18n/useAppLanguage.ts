import { useTranslation } from 'react-i18next';
import { type AppLanguage, normalizeLanguage } from './normalizeLanguage';

/** The language that texts are shown in now; renders its caller again when it changes. */
export function useAppLanguage(): AppLanguage {
  return normalizeLanguage(useTranslation().i18n.language);
}
