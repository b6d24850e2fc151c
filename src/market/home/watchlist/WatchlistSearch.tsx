import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { highlightSkills } from '~/chat/tags/highlightSkills';
import { trackAssetsEvent } from '~/market/data/api/assetsTracking';
import type { WatchlistElement } from '~/market/data/api/normalizeWatchlistItems';
import { useSecuritySearch } from '~/market/data/api/useSecuritySearch';
import { normalizeCode } from '~/market/data/quotes/quoteCells';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { ListRow } from '~/ui/controls/ListRow';
import { SearchField } from '~/ui/controls/SearchField';
import { LoadState } from '~/ui/load/LoadState';
import './AssetsWatchlist.css';

const PAGE = 'myWatchlistPage';

/** Finds securities to add to the watchlist; what it finds lies over the list. */
export function WatchlistSearch({ onAdd }: { onAdd: (security: WatchlistElement) => void }) {
  const { t } = useTranslation();
  const [text, setText] = useState('');
  const { status, results, retry } = useSecuritySearch({ keyword: text, trackedPage: PAGE });

  const choose = (found: WatchlistElement) => {
    const code = normalizeCode(found.code);
    trackAssetsEvent('search.result.view', { page_name: PAGE, target_detail_info: code });
    onAdd({ ...found, code });
    setText('');
  };
  return (
    <div className="assets-watchlist__search">
      <SearchField label={t('assetsWatchlistSearchPlaceholder')} value={text} onChange={setText} />
      {text.trim() && (
        <div className="assets-watchlist__found" aria-live="polite">
          {results.map(({ code, name, securityType }) => (
            <ListRow
              key={code}
              title={highlightSkills(name, text.trim())}
              description={highlightSkills(code, text.trim())}
              value={securityType || NO_VALUE}
              onClick={() => choose({ code, name })}
            />
          ))}
          {status === 'error' && <LoadState of={{ status: 'failed', retry }} isLine />}
          {status !== 'error' && results.length === 0 && (
            <p className="assets-watchlist__none">
              {t(status === 'loading' ? 'assetsHoldingsAddSearching' : 'assetsHoldingsAddNoResult')}
            </p>
          )}
        </div>
      )}
    </div>
  );
}
