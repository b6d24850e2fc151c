import type { DataRequestOptions } from '~/assets/webdataclient/HalvoWebDataClient';
import { getAppLanguage } from '~/i18n/appLanguage';

// The gateway names securities in the language that the statement and the request ask for.

const isEnglish = () => getAppLanguage() === 'en-US';

export const withLanguageId = (options: DataRequestOptions = {}): DataRequestOptions => ({
  ...options,
  langId: isEnglish() ? 1 : 0,
});

export function localizeQuery(statement: string): string {
  if (!isEnglish()) return statement;
  const hasOptions = /OPTION\s*\(([^)]*)\)/i;
  if (hasOptions.test(statement)) return statement.replace(hasOptions, "OPTION($1, LANGUAGE = 'EN')");
  const pace = /LATENCY\s*\(/i;
  if (pace.test(statement)) return statement.replace(pace, "OPTION(LANGUAGE = 'EN') LATENCY(");
  return `${statement} OPTION(LANGUAGE = 'EN')`;
}
