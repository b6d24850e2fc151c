import { useEffect, useMemo, useRef, useState } from 'react';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { trackAssetsEvent } from './assetsTracking';
import { normalizeSearchResults, searchSecurities, type SecuritySearchHit } from './securitySearch';

/** Typing on in the text box calls for less patience than a search field. */
const PAUSE_MS = { inline: 300, field: 500 };
/** What the service knows as no keyword: it then names what many look for. */
const NO_KEYWORD = '0';

type Search =
  | { status: 'idle' | 'loading' | 'error'; results: never[] }
  | { status: 'success'; results: SecuritySearchHit[] };

const IDLE: Search = { status: 'idle', results: [] };
const LOADING: Search = { status: 'loading', results: [] };

interface SearchOptions {
  keyword: string;
  isShown?: boolean;
  /** The keyword is part of a text that is being written. */
  inline?: boolean;
  /** Offer what many look for, while there is no keyword; otherwise the search is idle then. */
  suggests?: boolean;
  /** The page under which keywords are reported to the host. */
  trackedPage?: string;
}

/** Searches after a pause in typing; the answer to an older keyword is never shown. */
export function useSecuritySearch({
  keyword,
  isShown = true,
  inline = false,
  suggests = false,
  trackedPage,
}: SearchOptions) {
  const language = useAppLanguage();
  const [attempt, setAttempt] = useState(0);
  const text = keyword.trim();
  const isWanted = isShown && (suggests || text !== '');
  const wanted = useMemo(
    () => ({ isWanted, text, language, inline, attempt }),
    [isWanted, text, language, inline, attempt],
  );
  const [found, setFound] = useState<{ wanted: object; search: Search }>();
  const tracked = useRef('');

  useEffect(() => {
    if (!text) tracked.current = '';
  }, [text]);

  useEffect(() => {
    if (!wanted.isWanted) return undefined;
    const request = new AbortController();
    const show = (search: Search) => request.signal.aborted || setFound({ wanted, search });
    const isEnglish = wanted.language === 'en-US';
    const timer = setTimeout(
      () => {
        if (trackedPage && wanted.text && wanted.text !== tracked.current) {
          tracked.current = wanted.text;
          trackAssetsEvent('search.submit', { page_name: trackedPage, target_detail_info: wanted.text });
        }
        searchSecurities({
          keyword: wanted.text || NO_KEYWORD,
          lang: isEnglish ? 102 : 101,
          signal: request.signal,
        }).then(
          (reply) => show({ status: 'success', results: normalizeSearchResults(reply, isEnglish) }),
          () => show({ status: 'error', results: [] }),
        );
      },
      wanted.inline ? PAUSE_MS.inline : PAUSE_MS.field,
    );
    return () => {
      clearTimeout(timer);
      request.abort();
    };
  }, [wanted, trackedPage]);

  const search = found?.wanted === wanted ? found.search : isWanted ? LOADING : IDLE;
  return { ...search, retry: () => setAttempt((count) => count + 1) };
}
