import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { runAccountScopedRequest } from '~/app/net/runAccountScopedRequest';
import { replyFailureMessage } from '~/market/data/api/portfolioRecords';
import { saveCashSettings } from '~/market/data/api/portfolios';
import { showToast } from '~/ui/showToast';
import {
  type CashFlowMode,
  cashFlowModeOf,
  keepCashSetting,
  loadCashSettings,
  peekCashSettings,
  watchCashSettings,
} from './cashSettings';

export interface CashFlowRule {
  mode: CashFlowMode;
  /** The rule as the service knows it by now. */
  resolveMode: () => Promise<CashFlowMode>;
  /** Saves the owner's choice and resolves with whether that worked; a failure has been told. */
  setMode: (mode: 'transfer' | 'trade') => Promise<boolean>;
}

/** Whether buying and selling in a portfolio moves its cash. */
export function useCashFlowMode(portfolioId: string): CashFlowRule {
  const { t } = useTranslation();
  const [settings, setSettings] = useState(peekCashSettings);
  useEffect(() => {
    const stop = watchCashSettings(setSettings);
    void loadCashSettings();
    return stop;
  }, []);

  const setMode = async (mode: 'transfer' | 'trade') => {
    const refuse = (reason: string) => {
      void showToast(reason, { icon: 'fail' });
      return false;
    };
    const id = Number(portfolioId);
    if (!portfolioId || !Number.isFinite(id)) return refuse(t('assetsHoldingsFlowModeInvalidPortfolio'));
    const calcCashFlag = mode === 'trade';
    const reply = await runAccountScopedRequest(() => saveCashSettings({ portfolioId: id, calcCashFlag }), {
      write: true,
    });
    const failure = replyFailureMessage(reply);
    if (failure !== null) return refuse(failure || t('assetsHoldingsFlowModeSaveFailed'));
    keepCashSetting({ portfolioId, calcCashFlag });
    return true;
  };

  return {
    mode: cashFlowModeOf(settings, portfolioId),
    resolveMode: async () => cashFlowModeOf(await loadCashSettings(portfolioId), portfolioId),
    setMode,
  };
}
