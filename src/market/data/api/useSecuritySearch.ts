import { useEffect, useMemo, useState } from 'react';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { normalizeSearchResults, searchSecurities, type SecuritySearchHit } from './securitySearch';

/** Typing on in the text box calls for less patience than a search field. */
const PAUSE_MS = { inline: 300, sheet: 500 };
/** What the service knows as no keyword: it then names what many look for. */
const NO_KEYWORD = '0';

type Search =
  { status: 'loading' | 'error'; results: never[] } | { status: 'success'; results: SecuritySearchHit[] };

const LOADING: Search = { status: 'loading', results: [] };

interface SearchOptions {
  isShown: boolean;
  keyword: string;
  inline: boolean;
}

/** Searches after a pause in typing; the answer to an older keyword is never shown. */
export function useSecuritySearch({ isShown, keyword, inline }: SearchOptions) {
  const language = useAppLanguage();
  const [attempt, setAttempt] = useState(0);
  const wanted = useMemo(
    () => ({ isShown, keyword: keyword.trim() || NO_KEYWORD, language, inline, attempt }),
    [isShown, keyword, language, inline, attempt],
  );
  const [found, setFound] = useState<{ wanted: object; search: Search }>();

  useEffect(() => {
    if (!wanted.isShown) return undefined;
    const request = new AbortController();
    const show = (search: Search) => request.signal.aborted || setFound({ wanted, search });
    const isEnglish = wanted.language === 'en-US';
    const timer = setTimeout(
      () =>
        searchSecurities({
          keyword: wanted.keyword,
          lang: isEnglish ? 102 : 101,
          signal: request.signal,
        }).then(
          (reply) => show({ status: 'success', results: normalizeSearchResults(reply, isEnglish) }),
          () => show({ status: 'error', results: [] }),
        ),
      wanted.inline ? PAUSE_MS.inline : PAUSE_MS.sheet,
    );
    return () => {
      clearTimeout(timer);
      request.abort();
    };
  }, [wanted]);

  const search = found?.wanted === wanted ? found.search : LOADING;
  return { ...search, retry: () => setAttempt((count) => count + 1) };
}
