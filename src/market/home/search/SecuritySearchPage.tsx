import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate } from 'react-router';
import { getUserId } from '~/app/host/hostUser';
import { tryOpenNativeStockDetail } from '~/app/host/navigation/tryOpenNativeStockDetail';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { useAccountScopeGuard } from '~/app/net/useAccountScope';
import { trackAssetsEvent } from '~/market/data/api/assetsTracking';
import type { SecuritySearchHit } from '~/market/data/api/securitySearch';
import { useSecuritySearch } from '~/market/data/api/useSecuritySearch';
import { normalizeCode } from '~/market/data/quotes/quoteCells';
import { ListRow } from '~/ui/controls/ListRow';
import { SearchField } from '~/ui/controls/SearchField';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { LoadState } from '~/ui/load/LoadState';
import { Placeholder } from '~/ui/load/Placeholder';
import { useReturnState, useScrollPlace } from '~/ui/useReturnState';
import { PopularSecurities } from './PopularSecurities';
import { SecurityHistory } from './SecurityHistory';
import {
  clearSecurityHistory,
  readSecurityHistory,
  recordSecurityHistory,
  type SecurityHistoryKind,
} from '~/market/data/api/securitySearchHistory';
import './SecuritySearchPage.css';
import { useSteadyPage } from './useSteadyPage';

const PAGE = 'stockDetailPage';
const CURRENCY_PAIR = /^[A-Z0-9]+\.EX$/;

/** Visits of this page that went on to a security; whoever comes back from there reads and doesn't type. */
const visitsLeft = new Set<string>();

const historyOf = (kind: SecurityHistoryKind) => ({ kind, userId: getUserId() });
const readHistories = () => ({
  search: readSecurityHistory(historyOf('search')),
  browse: readSecurityHistory(historyOf('browse')),
});

/** Finds a security by code, initials or name. Before anything is typed it offers what was looked at, and by whom. */
export function SecuritySearchPage() {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const { key: visit } = useLocation();
  const [text, setText] = useReturnState('search', '');
  const [histories, setHistories] = useState(readHistories);
  useAccountScopeGuard(() => {
    setText('');
    setHistories(readHistories());
  });
  const keyword = text.trim();
  const { status, results, retry } = useSecuritySearch({ keyword, trackedPage: PAGE });
  const input = useRef<HTMLInputElement>(null);
  const steadyProps = useSteadyPage();
  const keepPlace = useScrollPlace('found');

  useEffect(() => {
    if (!visitsLeft.delete(visit)) input.current?.focus({ preventScroll: true });
  }, [visit]);

  const open = ({ code: written }: { code: string }) => {
    const code = normalizeCode(written);
    if (!code) return;
    input.current?.blur();
    const codes = keyword ? results.map((hit) => normalizeCode(hit.code)) : [];
    const isPair = CURRENCY_PAIR.test(code);
    if (!isPair && tryOpenNativeStockDetail({ code, codes, index: codes.indexOf(code) })) return;
    visitsLeft.add(visit);
    void navigate(`/assets/stock/${encodeURIComponent(code)}`);
  };
  const openHit = (hit: SecuritySearchHit) => {
    const { name, securityType } = hit;
    const item = { code: normalizeCode(hit.code), name, securityType };
    setHistories({ ...histories, search: recordSecurityHistory({ ...historyOf('search'), item }) });
    trackAssetsEvent('search.result.view', { page_name: PAGE, target_detail_info: item.code });
    open(hit);
  };
  const leave = useStepBack();
  return (
    <HeaderPage
      title={t('assetsSecuritySearchTitle')}
      onBack={leave}
      backgroundColor="var(--orvex-surface)"
      nativeMode="title"
      className="orvex-security-search"
    >
      <div className="orvex-security-search__field">
        <SearchField
          ref={input}
          label={t('assetsSecuritySearchPlaceholder')}
          clearLabel={t('assetsSecuritySearchClearKeyword')}
          value={text}
          onChange={setText}
          {...steadyProps.field}
        />
      </div>
      <div ref={keepPlace} className="orvex-security-search__body" {...steadyProps.body}>
        {keyword ? (
          <Results status={status} results={results} onRetry={retry} onOpen={openHit} />
        ) : (
          <>
            <SecurityHistory
              title={t('assetsSecuritySearchHistory')}
              entries={histories.search}
              onOpen={open}
              onClear={() =>
                setHistories({ ...histories, search: clearSecurityHistory(historyOf('search')) })
              }
            />
            <SecurityHistory
              title={t('assetsSecuritySearchBrowseHistory')}
              entries={histories.browse}
              onOpen={open}
              isFolded
            />
            <PopularSecurities onOpen={open} />
          </>
        )}
      </div>
    </HeaderPage>
  );
}

interface ResultsProps {
  status: ReturnType<typeof useSecuritySearch>['status'];
  results: readonly SecuritySearchHit[];
  onRetry: () => void;
  onOpen: (hit: SecuritySearchHit) => void;
}

function Results({ status, results, onRetry, onOpen }: ResultsProps) {
  const { t } = useTranslation();
  return (
    <div aria-live="polite">
      {status === 'loading' && (
        <div role="status" aria-label={t('assetsSecuritySearchLoading')}>
          <Placeholder kind="rows" count={5} />
        </div>
      )}
      {results.map((hit) => {
        const { code, name, securityType } = hit;
        return (
          <ListRow
            key={code}
            title={name}
            description={code}
            value={securityType || undefined}
            aria-label={[name, code, securityType].filter(Boolean).join(' ')}
            onClick={() => onOpen(hit)}
          />
        );
      })}
      {status === 'error' && <LoadState of={{ status: 'failed', retry: onRetry }} isLine />}
      {status === 'success' && results.length === 0 && (
        <p className="orvex-security-search__none">{t('assetsSecuritySearchNoResults')}</p>
      )}
    </div>
  );
}
