/*
 * Lists page by page what was shared, each row leading to the creative or, by its button, to the
 * statistics of that share. `usePages` reads through `loadShares` under a key that exists only
 * while the tab is active, and `useReturn` is given its refresh. The sheet with the statistics
 * depends on two states of the panel: which share, and whether it is open.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { timeText } from '~/app/base/text/timeText';
import { listMyShares, type MyShareItem } from '~/chat/share/sheets/creativeShareApi';
import { ShareStatisticsSheet } from '~/chat/share/sheets/ShareStatisticsSheet';
import { IconButton } from '~/ui/controls/IconButton';
import { ListRow } from '~/ui/controls/ListRow';
import { PagesEnd } from '~/ui/load/PagesEnd';
import { PullToRefresh } from '~/ui/load/PullToRefresh';
import { usePages } from '~/ui/load/usePages';
import { useReturn } from '~/ui/useReturn';
import { useToday } from '~/ui/useToday';
import './linkPanels.css';

/**
 * Adds the number of the following page: page 1 with more to come gives 2 as `next`, and the last
 * page gives `undefined`, so that there is nothing further to ask for.
 */
async function loadShares(page = 1) {
  const { items, hasMore } = await listMyShares({ page });
  return { items, next: hasMore ? page + 1 : undefined };
}

/**
 * Anything can be thrown, so the code is read with care: null, undefined or an error without a
 * code gives false.
 */
const lacksShareId = (error: unknown) =>
  (error as { code?: unknown } | null)?.code === 'SHARE_CONTRACT_MISSING';

interface MySharesPanelProps {
  active: boolean;
  onOpenCreative: (id: string) => void;
}

/** What the advisor has sent to clients, and how it was read. */
export function MySharesPanel({ active, onOpenCreative }: MySharesPanelProps) {
  const { t } = useTranslation();
  useToday();
  const shares = usePages<MyShareItem, number>({
    key: active && 'my shares',
    load: loadShares,
    // By share and not by creative: a creative sent twice makes two rows, each with its own
    // statistics.
    idOf: ({ shareId }) => shareId,
  });
  // A creative is shared on a page above this one.
  useReturn(shares.refresh);
  const [item, setItem] = useState<MyShareItem>();
  // Apart from `item`, which stays set on closing, so the sheet does not lose its content at that
  // moment.
  const [isOpen, setOpen] = useState(false);
  // Changes only the words of the failure; the retry label stays the same.
  const isIncomplete = shares.status === 'failed' && lacksShareId(shares.error);
  return (
    <section className="link-panel" aria-label={t('linkMySharesTab')} hidden={!active}>
      <div className="link-panel__list">
        <PullToRefresh of={shares}>
          <ul className="link-panel__rows">
            {shares.data?.map((share) => (
              <li key={share.shareId}>
                <ListRow
                  title={share.name}
                  description={timeText(share.sharedAt)}
                  onClick={() => onOpenCreative(share.id)}
                />
                <IconButton
                  icon="stock"
                  label={t('linkSharesStatisticsFor', { name: share.name })}
                  onClick={() => {
                    setItem(share);
                    setOpen(true);
                  }}
                />
              </li>
            ))}
          </ul>
          <PagesEnd
            of={shares}
            failed={t(isIncomplete ? 'linkSharesContractMissing' : 'linkSharesLoadFailed')}
            retryLabel={t('linkMarketRetry')}
            empty={t('linkSharesEmpty')}
          />
        </PullToRefresh>
      </div>
      <ShareStatisticsSheet visible={isOpen} item={item} onClose={() => setOpen(false)} />
    </section>
  );
}
