import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { LineIcon } from '~/ui/icons/LineIcon';
import { LoadState } from '~/ui/load/LoadState';
import { PagesEnd } from '~/ui/load/PagesEnd';
import { Placeholder } from '~/ui/load/Placeholder';
import type { ActionRow } from '../rows/carryOutRowAction';
import { SessionItemRow } from '../rows/SessionItemRow';
import { sessionKey, type SessionListItem } from '../rows/SessionListItem';
import './SessionSections.css';
import type { SessionHistory } from './useSessionHistory';

const COLLAPSED_KEY = 'orvex-session-favorite-collapsed';

const STAR =
  'm12 3.500 2.600 5.400 5.900.8-4.300 4.100 1 5.900L12 16.900l-5.200 2.800 1-5.900L3.500 9.700l5.900-.8Z';
const CLOCK = 'M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0M12 7v5l3 2';

function wereFavoritesCollapsed(): boolean {
  try {
    return localStorage.getItem(COLLAPSED_KEY) === '1';
  } catch {
    return false;
  }
}

function keepFavoritesCollapsed(isCollapsed: boolean): void {
  try {
    localStorage.setItem(COLLAPSED_KEY, isCollapsed ? '1' : '0');
  } catch {
    // They then open as they always did.
  }
}

interface ListProps {
  history: SessionHistory;
  /** The conversation on the screen. */
  contextId: string;
  onSelect: (item: SessionListItem) => void;
  dialogs: Pick<ActionRow, 'nativePersonDialog' | 'onPersonDialogChange'>;
}

function Rows({
  items,
  history,
  contextId,
  onSelect,
  dialogs,
}: ListProps & { items: readonly SessionListItem[] }) {
  return items.map((item) => (
    <SessionItemRow
      {...dialogs}
      key={sessionKey(item)}
      item={item}
      active={!!contextId && item.contextId === contextId}
      onSelect={onSelect}
      onChange={history.change}
    />
  ));
}

/** What a search has found, as one list. */
export function FoundSessions(list: ListProps) {
  const { t } = useTranslation();
  const { pages, historyList = [] } = list.history;
  return (
    <>
      <Rows {...list} items={historyList} />
      <PagesEnd
        of={pages}
        placeholder={<Placeholder kind="lines" count={5} />}
        empty={t('chatSearchEmpty')}
      />
    </>
  );
}

/** Favourites and all other conversations, each of which can be folded away. */
export function SessionSections(list: ListProps) {
  const { t } = useTranslation();
  const { history, contextId } = list;
  const { pages, historyList } = history;
  const [isFavoriteOpen, setIsFavoriteOpen] = useState(() => !wereFavoritesCollapsed());
  const [isRecentOpen, setIsRecentOpen] = useState(true);
  const [revealed, setRevealed] = useState('');

  const openFavorites = (isOpen: boolean) => {
    setIsFavoriteOpen(isOpen);
    keepFavoritesCollapsed(!isOpen);
  };
  const shown = contextId && historyList?.find((item) => item.contextId === contextId);
  if (shown && revealed !== contextId) {
    setRevealed(contextId);
    if (!shown.favoriteFlag) setIsRecentOpen(true);
    else if (!isFavoriteOpen) openFavorites(true);
  }

  if (!historyList && pages.status === 'failed') return <LoadState of={pages} />;
  const sections = [
    {
      title: t('SessionFavorites'),
      path: STAR,
      empty: t('SessionFavoritesEmpty'),
      items: historyList?.filter(({ favoriteFlag }) => favoriteFlag === true),
      isOpen: isFavoriteOpen,
      toggle: () => openFavorites(!isFavoriteOpen),
    },
    {
      title: t('SessionRecent'),
      path: CLOCK,
      empty: t('RecentEmpty'),
      items: historyList?.filter(({ favoriteFlag }) => favoriteFlag !== true),
      isOpen: isRecentOpen,
      toggle: () => setIsRecentOpen(!isRecentOpen),
    },
  ];
  const isEndOpen = historyList?.[historyList.length - 1]?.favoriteFlag ? isFavoriteOpen : isRecentOpen;
  return (
    <>
      {sections.map(({ title, path, empty, items, isOpen, toggle }) => (
        <section key={title} className="session-drawer__section">
          <h2>
            <button type="button" aria-expanded={isOpen} onClick={toggle}>
              <LineIcon path={path} size={16} />
              <span>{title}</span>
              <LineIcon path={isOpen ? 'm6 9 6 6 6-6' : 'm9 5 7 7-7 7'} size={16} />
            </button>
          </h2>
          {isOpen && !items && <Placeholder kind="lines" />}
          {isOpen && items && <Rows {...list} items={items} />}
          {isOpen && items?.length === 0 && <p className="session-drawer__empty">{empty}</p>}
        </section>
      ))}
      {/* Behind a folded list its end would be in sight, and call for one page after another. */}
      <div hidden={!historyList || !isEndOpen}>
        <PagesEnd of={pages} empty={<></>} />
      </div>
    </>
  );
}
