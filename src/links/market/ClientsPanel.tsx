/*
 * Loads the advisor's clients and shows them in one of two views, the latest conversations or a
 * book by letter. Both views are derived from the same list, so switching needs no request; which
 * one is chosen belongs to the parent. Pulling down and changes of contacts go through one
 * refresh, which empties the caches before it loads again. The letter index scrolls the book by
 * finding a section that ClientBook has labelled.
 */
import { useMemo, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { keepEqual } from '~/app/base/records/keepEqual';
import { trackLinkAction } from '~/app/host/tracking/trackLinkAction';
import { LoadState } from '~/ui/load/LoadState';
import { PullToRefresh } from '~/ui/load/PullToRefresh';
import { useLoad } from '~/ui/load/useLoad';
import { useScrollPlace } from '~/ui/useReturnState';
import { scrollBoxOf } from '~/ui/whenNear';
import { groupContactsByLetter } from '../clients/groupContactsByLetter';
import { useContactsChange } from '../clients/useContactsChange';
import { type LinkClient, listLinkClients } from '../linkClientApi';
import { resetLinkCaches } from '../resetLinkCaches';
import { ChipTabs } from './ChipTabs';
import { ClientBook } from './ClientBook';
import { LetterIndex } from './LetterIndex';
import { RecentClients } from './RecentClients';
import { latestConversations } from './latestConversations';
import './linkPanels.css';

const VIEWS = { recent: 'linkClientsRecent', all: 'linkClientsAll' } as const;
type ClientView = keyof typeof VIEWS;

/**
 * One constant array, so that the memos below don't recompute on each render while there is no
 * data.
 */
const NOBODY: readonly LinkClient[] = [];
const byName = new Intl.Collator('zh-CN');
/**
 * Sorts a copy: sort works in place and would otherwise reorder the list that listLinkClients
 * keeps and the recent view reads.
 */
const inBook = (clients: readonly LinkClient[]) =>
  groupContactsByLetter([...clients].sort((one, other) => byName.compare(one.name, other.name)));

interface ClientsPanelProps {
  isShown: boolean;
  view: ClientView;
  onChooseView: (view: ClientView) => void;
}

/** Who has come through the advisor's shares: by what they asked last, or all by name. */
export function ClientsPanel({ isShown, view, onChooseView }: ClientsPanelProps) {
  const { t } = useTranslation();
  const { data, ...load } = useLoad<readonly LinkClient[]>(
    isShown && 'link clients',
    async (_signal, shown) => keepEqual(shown, await listLinkClients()),
  );
  const clients = data ?? NOBODY;
  const recent = useMemo(() => latestConversations(clients), [clients]);
  const book = useMemo(() => inBook(clients), [clients]);

  // The order matters: with the caches still full, the retry would get the same list back from
  // listLinkClients.
  const refresh = () => {
    resetLinkCaches();
    load.retry();
  };
  // A hidden panel does nothing here; listLinkClients compares the revision itself at its next
  // call and drops an outdated list.
  useContactsChange(() => isShown && refresh());

  // The view is part of the name, so each of the two lists has its own scroll place.
  const keepPlace = useScrollPlace(`clients ${view}`);
  const around = useRef<HTMLDivElement>(null);
  const showLetter = (letter: string) => {
    trackLinkAction('alphabet');
    const group = around.current?.querySelector(`[aria-label="${letter}"]`);
    const list = group && scrollBoxOf(group);
    // Moves by the distance between the two tops: a group at 500 in a box at 120 scrolls 380
    // further, and a group above the box gives a negative distance and scrolls back.
    if (list) list.scrollTop += group.getBoundingClientRect().top - list.getBoundingClientRect().top;
  };

  // Judged for the view on show, since the book can have clients while no conversation is there to
  // list.
  const isEmpty = (view === 'all' ? book : recent).length === 0;
  return (
    <section className="link-panel" aria-label={t('linkClientsTab')} hidden={!isShown}>
      <div className="link-panel__bar">
        <ChipTabs
          label={t('linkClientsTab')}
          tabs={(['recent', 'all'] as const).map((id) => ({ id, label: t(VIEWS[id]) }))}
          chosen={view}
          onChoose={onChooseView}
        />
      </div>
      <div ref={around} className="client-book__around">
        <div key={view} ref={keepPlace} className="link-panel__list">
          <PullToRefresh of={{ status: load.status, refresh }}>
            {view === 'all' ? <ClientBook groups={book} /> : <RecentClients rows={recent} />}
            {isEmpty && (
              <LoadState
                of={{ ...load, status: data ? 'ready' : load.status }}
                failed={t('linkClientsLoadFailed')}
                retryLabel={t('linkMarketRetry')}
                empty={t(view === 'all' ? 'linkClientsEmpty' : 'linkClientsRecentEmpty')}
              />
            )}
          </PullToRefresh>
        </div>
        {view === 'all' && book.length > 0 && (
          <LetterIndex letters={book.map(({ letter }) => letter)} onChoose={showLetter} />
        )}
      </div>
    </section>
  );
}
