import { getQueryString } from '~/app/base/links/getUrlParams';
import { getAppLanguage } from '~/i18n/appLanguage';
import { getuserinfofun, getVersionTopThree } from './hostUser';
import { userAgentFlags } from './userAgent';

export interface AppConfig {
  /** Of the host app, three parts. */
  version: string;
  ios: boolean;
  iPad: boolean;
  android: boolean;
  /** Login name of the host's user. */
  zoltAccount: string;
  /** In the codes of the older services. */
  lang: 'ENS' | 'CHS';
}

/** What the store starts with. */
export function getAppConfig(): AppConfig {
  const user = getuserinfofun();
  return {
    version: getVersionTopThree(user),
    ...userAgentFlags,
    zoltAccount: user.loginname ?? '',
    lang: getAppLanguage() === 'en-US' ? 'ENS' : 'CHS',
  };
}

/** The language in the codes of the older services, unless the page's address names one. */
export function getLangType(): 'ENS' | 'CHS' {
  const asked = getQueryString('lang').toLowerCase();
  if (asked === 'en' || asked === 'chs') return asked === 'en' ? 'ENS' : 'CHS';
  return getAppLanguage() === 'en-US' ? 'ENS' : 'CHS';
}
