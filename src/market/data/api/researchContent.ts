import { type Fields, isRecord, listOf, recordOf, textOf } from '~/app/base/records/read';
import { callService } from '~/app/net/callService';
import { getAppLanguage } from '~/i18n/appLanguage';

export const assetsContentLanguage = (): 'zh-CN' | 'en-US' =>
  getAppLanguage() === 'zh-CN' ? 'zh-CN' : 'en-US';

export const contentLanguageHeader = () => ({ 'zolt-language': assetsContentLanguage() });

/** In the reader's language, else in the other one. */
export function pickBilingualText(chinese: unknown, english: unknown): string {
  const texts = [textOf(chinese), textOf(english)];
  if (assetsContentLanguage() === 'en-US') texts.reverse();
  return texts.find(Boolean) ?? '';
}

/** The list in a reply of the research platform, as records. */
export function qelmListOf(reply: unknown): Fields[] {
  const whole = recordOf(reply);
  const body = whole.data ?? reply;
  const { list, items, rows } = recordOf(body);
  return listOf([body, list, items, rows, whole.list, whole.items].find(Array.isArray)).map(recordOf);
}

/** Asks the research platform by POST, which changes nothing there. */
export const askResearch = (
  path: string,
  params: object,
  headers: Record<string, string> = contentLanguageHeader(),
): Promise<unknown> =>
  callService({
    url: `/api/assets/qelm/${path}`,
    method: 'POST',
    params,
    headers,
    repeats: true,
    read: (_data, reply) => reply,
  });

/** For what a screen can do without: nothing instead of a failure. */
export const askResearchList = (path: string, params: object): Promise<Fields[]> =>
  askResearch(path, params).then(qelmListOf, () => []);

export const bodyOf = (reply: unknown): Fields => {
  const whole = recordOf(reply);
  return isRecord(whole.data) ? whole.data : whole;
};
