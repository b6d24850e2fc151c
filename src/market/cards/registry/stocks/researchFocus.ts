import dayjs from 'dayjs';
import { listOf, numberOf, recordOf, textOf } from '~/app/base/records/read';
import { forAccount } from '~/app/net/forAccount';
import { requestOther } from '~/app/net/requestLayer';
import { commandCode } from '~/market/data/client/commandCode';

export interface CloudWord {
  keyword: string;
  weight: number;
}

export interface ResearchFocus {
  questions: string[];
  keywords: CloudWord[];
}

/** Nothing to tell comes as a refusal without words. */
export function checkedData(reply: unknown): unknown {
  const { isSuccess, resultCode, errorMessage, message, data } = recordOf(reply);
  if (isSuccess === true) return data;
  const words = textOf(errorMessage) || textOf(message);
  const isNothing =
    textOf(resultCode) === '-1' && !words && listOf(data).length === 0 && (!data || Array.isArray(data));
  if (isNothing) return null;
  throw new Error(words || 'RESEARCH_FOCUS_REQUEST_FAILED');
}

const QUESTIONS = 2;
const WORDS = 15;

const parseHotQuestions = (data: unknown): string[] =>
  listOf(recordOf(data).hotQ)
    .flatMap((question) => textOf(question) || [])
    .slice(0, QUESTIONS);

export function parseCloudWords(data: unknown): CloudWord[] {
  const words = new Map<string, CloudWord>();
  for (const entry of listOf(data)) {
    const { keyword, weight } = recordOf(entry);
    const text = textOf(keyword);
    if (text && !words.has(text) && words.size < WORDS)
      words.set(text, { keyword: text, weight: numberOf(weight) ?? 0 });
  }
  return [...words.values()];
}

const ask = async (path: string, zoltCode: string, count: number) =>
  checkedData(
    await requestOther({
      url: `/MobQarnAppWeb/api/instResearch/${path}`,
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      params: {
        zoltCode,
        count: String(count),
        startDate: dayjs().subtract(1, 'month').format('YYYYMMDD'),
        endDate: dayjs().format('YYYYMMDD'),
        terminalType: '2',
        languageType: '1',
      },
      retryOnSessionError: true,
      includeErrorBody: true,
    }),
  );

const questions = forAccount(
  async (code: string) => parseHotQuestions(await ask('queryOrvexHotTitles', code, QUESTIONS)),
  { isOfToday: true },
);
const keywords = forAccount(
  async (code: string) => parseCloudWords(await ask('queryOrvexCloudWords', code, WORDS)),
  { isOfToday: true },
);

/** What institutions asked a company about in the last month. One that fails leaves the other in its memory. */
export const researchFocus = forAccount(
  async (zoltCode: string): Promise<ResearchFocus> => {
    const code = commandCode(zoltCode);
    if (!/\.(SH|SZ|BJ|HK|O|N|A|US)$/.test(code)) throw new Error('UNSUPPORTED_RESEARCH_FOCUS_REQUEST');
    const [asked, words] = await Promise.all([questions.get(code), keywords.get(code)]);
    return { questions: asked, keywords: words };
  },
  { isOfToday: true },
);
