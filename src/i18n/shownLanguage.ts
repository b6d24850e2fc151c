import i18next from 'i18next';
import { type AppLanguage, normalizeLanguage } from './normalizeLanguage';

/** The language that texts are shown in now. Unlike the setting it costs nothing to ask, also for each row of a list. */
export const shownLanguage = (): AppLanguage => normalizeLanguage(i18next.language);
