import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import {
  DEFAULT_PORTFOLIO_CURRENCY,
  replyFailureMessage,
  type Portfolio,
} from '~/market/data/api/portfolioRecords';
import { deletePortfolio } from '~/market/data/api/portfolios';
import { setPointsClaimContent } from '~/tasks/onboarding/setPointsClaimContent';
import { confirm } from '~/ui/confirm';
import { LoadState } from '~/ui/load/LoadState';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { CurrencySheet } from './CurrencySheet';
import { HoldingsStart } from './guide/HoldingsStart';
import './HoldingsPane.css';
import { isCashRow } from './isCashRow';
import { PortfolioBar } from './PortfolioBar';
import { PortfolioSections } from './PortfolioSections';
import { usePortfolioAnalysis } from './usePortfolioAnalysis';
import { usePortfolios } from './usePortfolios';

/** Everything that belongs to one reader. */
export function HoldingsPane({ isActive }: { isActive: boolean }) {
  const { t } = useTranslation();
  const { load, portfolios, selected, select, showCreated, dropDeleted } = usePortfolios();
  const [currency, setCurrency] = useState(DEFAULT_PORTFOLIO_CURRENCY);
  const [isChoosingCurrency, setIsChoosingCurrency] = useState(false);
  /** The portfolio in whose place a new one is being thought of. */
  const [guideFor, setGuideFor] = useState<string>();
  const shown = usePortfolioAnalysis(selected, currency);
  const { run } = useBusyAction();

  // Another device may have changed the list meanwhile.
  const lookAgain = useEffectEvent(() => load.retry());
  const wasActive = useRef(false);
  useEffect(() => {
    if (!isActive) return;
    if (wasActive.current) lookAgain();
    wasActive.current = true;
  }, [isActive]);

  const { status, analysis } = shown;
  const holdings = analysis?.holdings;
  const isKnown = !!load.data && (!selected || !!holdings);
  const hasContent = !!selected && !!holdings?.length;
  useEffect(() => {
    if (isKnown) setPointsClaimContent('POSITION', hasContent);
  }, [isKnown, hasContent]);

  if (!load.data) {
    return <LoadState of={load} waiting={t('assetsLoading')} failed={t('assetsError')} />;
  }

  const askAndDelete = ({ id }: Portfolio) =>
    void run('delete', () => deletePortfolio({ portfolioId: id }), {
      confirm: () =>
        confirm({
          title: t('assetsHoldingsDeleteGroup'),
          content: t('assetsHoldingsDeleteGroupConfirm'),
          cancelText: t('Cancel'),
          confirmText: t('assetsHoldingsDelete'),
          isDangerous: true,
        }),
      tell(reply) {
        const failure = replyFailureMessage(reply);
        if (failure === null) void showToast(t('assetsHoldingsDeleteGroupSuccess'), { icon: 'success' });
        else void showToast(failure || t('assetsHoldingsDeleteGroupFailed'), { icon: 'fail' });
      },
      onSuccess(reply) {
        if (replyFailureMessage(reply) === null) dropDeleted(id);
        // It may be gone already.
        else load.retry();
      },
    });

  const showMade = (id: string) => {
    showCreated(id);
    // Known as an empty one, since an earlier try has made it.
    if (id === selected?.id) shown.refresh();
  };

  const isSettled = status !== 'loading';
  const hasOnlyCash = !!selected && !!holdings?.every((holding) => isCashRow(holding, selected.currency));
  const isGuideShown = !selected || (isSettled && (guideFor === selected.id || hasOnlyCash));

  return (
    <div className="holdings-pane">
      {selected && (
        <PortfolioBar
          portfolios={portfolios}
          selectedId={selected.id}
          currency={currency}
          onSelect={(id) => {
            select(id);
            setGuideFor(undefined);
          }}
          onDelete={askAndDelete}
          onAdd={() => setGuideFor(selected.id)}
          onChooseCurrency={() => setIsChoosingCurrency(true)}
          onRefresh={shown.refresh}
        />
      )}
      <HoldingsStart
        isActive={isActive}
        isShown={isGuideShown}
        portfolioId={selected?.id}
        onCreated={showMade}
      />
      {selected &&
        !isGuideShown &&
        (isSettled && !holdings ? (
          <LoadState of={{ status: 'failed', retry: shown.refresh }} failed={t('assetsError')} />
        ) : (
          <PortfolioSections portfolio={selected} shown={shown} />
        ))}
      {selected && hasOnlyCash && isGuideShown && guideFor !== selected.id && (
        <PortfolioSections portfolio={selected} shown={shown} hasOnlyCash />
      )}
      <CurrencySheet
        visible={isChoosingCurrency}
        currency={currency}
        onClose={() => setIsChoosingCurrency(false)}
        onPick={setCurrency}
      />
    </div>
  );
}
