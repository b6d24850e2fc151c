import { useState } from 'react';
import { useLoad } from '~/ui/load/useLoad';
import { fetchHomeHotWords, type HotWord, readCachedHomeHotWords } from './homeGuideApi';

export const HOT_WORDS_PER_PAGE = 3;

interface HotWords {
  words: HotWord[];
  total: number;
  isLoading: boolean;
  /** The next page, after the last one the first. */
  showNext: () => void;
}

type HotWordsPage = ReturnType<typeof readCachedHomeHotWords> & { page: number };

/** What many people ask today, page by page; those of last time until the first page is here. */
export function useHotWords(onFailure?: () => void): HotWords {
  const [cached] = useState(readCachedHomeHotWords);
  const { status, data, retry } = useLoad<HotWordsPage>('hot words', async (signal, shown) => {
    const hasNext = shown && HOT_WORDS_PER_PAGE * shown.page < shown.total;
    const page = hasNext ? shown.page + 1 : 1;
    try {
      return { page, ...(await fetchHomeHotWords(page, HOT_WORDS_PER_PAGE)) };
    } catch (error) {
      if (!signal.aborted) onFailure?.();
      throw error;
    }
  });
  const shown = data ?? cached;
  return {
    words: shown.data.slice(0, HOT_WORDS_PER_PAGE),
    total: shown.total,
    isLoading: status === 'loading',
    showNext: retry,
  };
}
