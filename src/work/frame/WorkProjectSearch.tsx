import { type ReactNode, useEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { useLatest } from '~/app/net/useLatest';
import { SearchField } from '~/ui/controls/SearchField';
import { IconButton } from '~/ui/controls/IconButton';
import { ListRow } from '~/ui/controls/ListRow';
import { useModal } from '~/ui/layer/useModal';
import { LoadState } from '~/ui/load/LoadState';
import { useKeyboardInset } from '~/ui/useKeyboardInset';
import type { WorkProject } from '../data/records/WorkRecords';
import { useWorkCachedResource } from '../data/requests/useWorkCachedResource';
import { workApi } from '../data/requests/workApi';
import { useWorkBlocked } from '../data/scope/workScope';
import { errorText } from './errorText';
import './WorkProjectSearch.css';

interface WorkProjectSearchProps {
  /** Shown while nothing is searched. */
  projects?: WorkProject[];
  onClose: (reason?: 'select') => void;
  onSelect: (projectId: string) => void;
  query?: string;
  onQuery?: (query: string) => void;
  /** It fills the host's own drawer, which tells when the keyboard may come. */
  nativeSearch?: boolean;
}

interface Found {
  words: string;
  items?: WorkProject[];
  error?: unknown;
}

const isListed = ({ status }: WorkProject) => status !== 'deleted' && status !== 'creating';

/** Answers for other words than the present ones are no answers. */
function useFoundProjects(words: string) {
  const latest = useLatest();
  const [found, setFound] = useState<Found>({ words: '' });
  const [attempt, setAttempt] = useState(0);
  useEffect(() => {
    if (!words) return undefined;
    const request = new AbortController();
    const isLatest = latest();
    const show = (result: Omit<Found, 'words'>) => {
      if (!request.signal.aborted && isLatest()) setFound({ words, ...result });
    };
    workApi.search(words, request.signal).then(
      (items) => show({ items }),
      (error: unknown) => show({ error }),
    );
    return () => request.abort();
  }, [words, attempt, latest]);
  const retry = () => {
    setFound({ words: '' });
    setAttempt(attempt + 1);
  };
  const isThere = found.words === words;
  return { data: isThere ? found.items : undefined, error: isThere ? found.error : undefined, retry };
}

function SearchLayer({
  children,
  label,
  onClose,
}: {
  children: ReactNode;
  label: string;
  onClose: () => void;
}) {
  const modal = useModal({ label, onClose, hasFocusedField: true });
  const { bottom } = useKeyboardInset(true);
  return (
    <div {...modal} className="orvex-work-search-page" style={{ bottom }}>
      {children}
    </div>
  );
}

export function WorkProjectSearch({
  projects,
  onClose,
  onSelect,
  query = '',
  onQuery,
  nativeSearch = false,
}: WorkProjectSearchProps) {
  const { t } = useTranslation();
  const isBlocked = useWorkBlocked();
  const field = useRef<HTMLInputElement>(null);
  const [text, setText] = useState(query);
  const [words, setWords] = useState(query.trim());
  const own = useWorkCachedResource('projects', workApi.projects, projects);
  const found = useFoundProjects(words);

  useEffect(() => {
    const focus = () => field.current?.focus({ preventScroll: true });
    window.addEventListener('work:search-layout-ready', focus);
    return () => window.removeEventListener('work:search-layout-ready', focus);
  }, []);

  const close = (reason?: 'select') => {
    field.current?.blur();
    onClose(reason);
  };
  const isSearching = text.trim() !== '';
  const isSettled = text.trim() === words;
  const { data, error, retry } = isSearching
    ? found
    : { data: own.data ?? undefined, error: own.error, retry: () => void own.refresh() };
  const items = isSearching && !isSettled ? undefined : data?.filter(isListed);
  const status = items ? 'ready' : error && isSettled ? 'failed' : 'loading';

  if (isBlocked) return null;
  const page = (
    <SearchLayer label={t('work.search')} onClose={() => close()}>
      <header className="orvex-work-search-header">
        <IconButton icon="back" label={t('work.back')} onClick={() => close()} />
        <SearchField
          ref={field}
          autoFocus={!nativeSearch}
          label={t('work.search')}
          clearLabel={t('work.clearProjectSearch')}
          value={text}
          onChange={(next) => {
            setText(next);
            onQuery?.(next);
          }}
          onSearch={setWords}
        />
      </header>
      <div className="orvex-work-search-results">
        {items?.map(({ id = '', name }) => (
          <ListRow
            key={id}
            className="orvex-work-search-result"
            title={name || t('work.unnamedProject')}
            onClick={() => {
              close('select');
              onSelect(id);
            }}
          />
        ))}
        {!items?.length && (
          <LoadState
            of={{ status, data: items, retry }}
            waiting={t('work.loading')}
            failed={errorText(error)}
            empty={t('work.noSearchResults')}
          />
        )}
      </div>
    </SearchLayer>
  );
  return nativeSearch ? page : createPortal(page, document.body);
}
