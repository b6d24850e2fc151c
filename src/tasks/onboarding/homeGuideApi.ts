import type { ApiEnvelope } from '~/app/base/records/apiEnvelope';
import { isSuccess } from '~/app/base/records/isSuccess';
import { recordsOf } from '~/app/base/records/read';
import { requestGet } from '~/app/net/requestLayer';

interface HotQuestion {
  cnQuestion?: string;
  enQuestion?: string;
}

/** Something that many people ask about today. */
export interface HotWord {
  id?: number | string;
  title?: string;
  enTitle?: string;
  /** The topic in a few characters. */
  coreKeyword?: string;
  enCoreKeyword?: string;
  summary?: string;
  questions?: Partial<Record<'basic' | 'cause' | 'subject', HotQuestion | null>> | null;
}

interface HotWordPage {
  data: HotWord[];
  /** Of all pages. */
  total: number;
}

/** The first page of last time, so that the home has something to show at once. */
const CACHE_KEY = 'orvex_home_hot_words';

function toPage(value: unknown): HotWordPage {
  const { data, total }: { data?: unknown; total?: unknown } = Array.isArray(value)
    ? { data: value }
    : Object(value);
  const list = recordsOf<HotWord>(Array.isArray(data) ? data : []);
  return { data: list, total: Number(total) || list.length };
}

/** Pages count from 1. */
export async function fetchHomeHotWords(page: number, pageSize: number): Promise<HotWordPage> {
  const reply = await requestGet<ApiEnvelope>({
    url: '/api/home-guide/hot-words',
    params: { page, pageSize },
    useGlobalController: false,
  });
  if (!isSuccess(reply)) throw new Error(reply?.message || 'Home guide API error');
  const found = toPage(reply.data);
  if (page === 1) {
    try {
      localStorage.setItem(CACHE_KEY, JSON.stringify({ updatedAt: Date.now(), value: found }));
    } catch {
      // Full or forbidden: next time the home waits for the service.
    }
  }
  return found;
}

export function readCachedHomeHotWords(): HotWordPage {
  try {
    return toPage(JSON.parse(localStorage.getItem(CACHE_KEY) ?? '{}')?.value);
  } catch {
    return toPage(null);
  }
}

/** What to ask about it, in the reader's language where there is such a text; "" without any. */
export function hotWordQuestion({ questions, title, summary }: HotWord, isEnglish: boolean): string {
  const { basic, cause, subject } = questions ?? {};
  const texts = [basic, cause, subject].flatMap((question) =>
    isEnglish ? [question?.enQuestion, question?.cnQuestion] : [question?.cnQuestion, question?.enQuestion],
  );
  return [...texts, title, summary].find((text) => text?.trim())?.trim() ?? '';
}
