import { useState } from 'react';
import { textOf } from '~/app/base/records/read';
import { ServiceError } from '~/app/net/callService';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { askUntil } from '../askUntil';
import { useSteadyLoad } from '../useSteadyLoad';
import { wxBotApi, wxRefusalText, type WxServiceUpgradeStatus } from '../wxBotApi';
import { upgradeOutcome, type Version } from './upgradeView';

type Status = WxServiceUpgradeStatus | null | undefined;

function tellFailure(words: string): void {
  const reason = words || translate('wx-bot.upgrade.toast.retry_later');
  void showToast(translate('wx-bot.upgrade.toast.failed', { reason }));
}

function tellRefusal(failure: unknown): void {
  const status = failure instanceof ServiceError && failure.status;
  tellFailure(wxRefusalText(failure) || (status ? `HTTP_${status}` : ''));
}

/** Which version of the cloud service the reader's bot runs on, and its way to the next one. */
export function useServiceUpgrade() {
  const { busyId, run } = useBusyAction();
  const isUpgrading = busyId !== null;
  const [count, setCount] = useState(0);
  const reading = useSteadyLoad(`version ${count}`, wxBotApi.getServiceUpgradeStatus);
  // What the upgrade tells of itself holds until the version has been read anew after it.
  const [told, setTold] = useState<Status>();

  const follow = async (answer: Status, isWanted: () => boolean) => {
    setTold(answer);
    const end = upgradeOutcome(answer)
      ? answer
      : await askUntil<Status>({
          ask: wxBotApi.getServiceUpgradeStatus,
          isOver: (status) => !!upgradeOutcome(status),
          tell: setTold,
          isWanted,
          isPatient: true,
        });
    if (!end) return;
    if (upgradeOutcome(end) === 'failed') tellFailure(textOf(end.message));
    else void showToast(translate('wx-bot.upgrade.toast.success'));
    setCount((before) => before + 1);
  };

  const start = () => {
    setTold(undefined);
    void showToast(translate('wx-bot.upgrade.toast.started'));
    // Until it has taken this upgrade, the service tells of an earlier one: nothing asked before its answer counts.
    void run('upgrade', wxBotApi.upgradeService, { onSuccess: follow, onError: tellRefusal });
  };
  const status = isUpgrading ? (told ?? reading.data) : (reading.data ?? told);
  const version: Version = { reading: reading.status, status, isUpgrading };
  return { version, start, isBusy: isUpgrading || reading.isAsking, refresh: reading.retry };
}
