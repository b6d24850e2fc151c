import { useTranslation } from 'react-i18next';
import { getAccountScope } from '~/app/net/accountScope';
import { runAccountScopedRequest } from '~/app/net/runAccountScopedRequest';
import {
  DEFAULT_PORTFOLIO_CURRENCY,
  parseCreatedPortfolio,
  replyFailureMessage,
} from '~/market/data/api/portfolioRecords';
import { buildHoldingChangeRows, todayYmd } from '~/market/data/api/portfolioRequests';
import { changeHoldings, createPortfolio } from '~/market/data/api/portfolios';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import type { PortfolioBuilderResult } from './builder/PortfolioBuilder';

/** Creates a portfolio with what it begins with; `onCreated` also hears of one whose holdings couldn't be written. */
export function useCreatePortfolio(onCreated: (id: string) => void) {
  const { t } = useTranslation();
  const { busyId, run } = useBusyAction();
  const fail = (reason: string) => void showToast(reason, { icon: 'fail' });

  const create = ({ name, cash, rows }: PortfolioBuilderResult) => {
    const write = async () => {
      const scope = getAccountScope();
      const reply = await createPortfolio({ portfolioName: name });
      const id = parseCreatedPortfolio(reply)?.id;
      if (!id) return { failure: replyFailureMessage(reply) || t('assetsHoldingsAddGroupFailed') };
      const lines = buildHoldingChangeRows({
        currency: DEFAULT_PORTFOLIO_CURRENCY,
        cash,
        rows,
        changeDate: todayYmd(),
      });
      const fill = () => changeHoldings(lines, id);
      const refusal = lines.length
        ? replyFailureMessage(await runAccountScopedRequest(fill, { scope, write: true }))
        : null;
      return { id, failure: refusal === null ? undefined : refusal || t('assetsHoldingsAddFailed') };
    };
    void run('create', write, {
      tell({ failure }) {
        if (failure) fail(failure);
        else void showToast(t('assetsHoldingsAddGroupSuccess'), { icon: 'success' });
      },
      onSuccess({ id }) {
        if (id) onCreated(id);
      },
      onError: () => fail(t('assetsHoldingsAddGroupFailed')),
    });
  };
  return { isCreating: busyId !== null, create };
}
