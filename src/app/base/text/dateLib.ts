import dayjs from 'dayjs';
import 'dayjs/locale/zh-cn';
import customParseFormat from 'dayjs/plugin/customParseFormat';
import utc from 'dayjs/plugin/utc';
import i18next from 'i18next';
import { shownLanguage } from '~/i18n/shownLanguage';

dayjs.extend(customParseFormat);
dayjs.extend(utc);

const followLanguage = () => dayjs.locale(shownLanguage() === 'en-US' ? 'en' : 'zh-cn');
followLanguage();
i18next.on('languageChanged', followLanguage);

/** The one instance that all screens share, so that a change of language reaches every date. */
export const dateLib = dayjs;

/** Ahead of UTC. Beijing has had no summer time since 1991: it is the same all year round. */
export const BEIJING_OFFSET_MINUTES = 480;

/** What calendars and clocks show there. */
export const beijingNow = () => dateLib.utc().utcOffset(BEIJING_OFFSET_MINUTES);
