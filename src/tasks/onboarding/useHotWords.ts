import { useEffect, useState } from 'react';
import { fetchHomeHotWords, type HotWord, readCachedHomeHotWords } from './homeGuideApi';

export const HOT_WORDS_PER_PAGE = 3;

interface HotWords {
  words: HotWord[];
  total: number;
  isLoading: boolean;
  /** The next page, after the last one the first. */
  showNext: () => void;
}

/** What many people ask today, page by page; those of last time until the first page is here. */
export function useHotWords(onFailure?: () => void): HotWords {
  const [asked, ask] = useState({ page: 1 });
  const [answered, setAnswered] = useState<object>();
  const [{ page, data, total }, setShown] = useState(() => ({ page: 0, ...readCachedHomeHotWords() }));

  useEffect(() => {
    let isOver = false;
    const load = async () => {
      try {
        const found = await fetchHomeHotWords(asked.page, HOT_WORDS_PER_PAGE);
        if (!isOver) setShown({ page: asked.page, ...found });
      } catch {
        if (!isOver) onFailure?.();
      }
      if (!isOver) setAnswered(asked);
    };
    void load();
    return () => {
      isOver = true;
    };
    // Whom a failure is told to is no reason to load.
    // oxlint-disable-next-line react/exhaustive-deps
  }, [asked]);

  return {
    words: data.slice(0, HOT_WORDS_PER_PAGE),
    total,
    isLoading: answered !== asked,
    showNext: () => ask({ page: page > 0 && HOT_WORDS_PER_PAGE * page < total ? page + 1 : 1 }),
  };
}
