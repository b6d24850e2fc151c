import { useEffect, useEffectEvent, useState } from 'react';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';
import { botFacts } from './botFacts';
import { useRuntimeRestart } from './restart/useRuntimeRestart';
import { useServiceUpgrade } from './upgrade/useServiceUpgrade';
import { useSteadyLoad } from './useSteadyLoad';
import { wxBotApi } from './wxBotApi';

const EVERY_MS = 5000;

/** The reader's bot, followed for as long as anything happens to it, here or elsewhere. */
export function useWechatBot(isBindingOpen: boolean) {
  const upgrade = useServiceUpgrade();
  const restart = useRuntimeRestart(upgrade.refresh);
  const [attempt, setAttempt] = useState(0);
  // What is changed here is asked of the bot itself, everything else of what the service remembers.
  const isClose = isBindingOpen || restart.isAsked;
  const reading = useSteadyLoad(
    `${isClose ? 'bot' : 'entry'} ${attempt}`,
    isClose ? wxBotApi.getBot : wxBotApi.getBotEntry,
  );
  const { status, isAsking, data, retry } = reading;
  const facts = botFacts(data ?? null, restart.isAsked);

  const isLost = status === 'failed' && data === undefined;
  useEffect(() => {
    if (isLost) void showToast(translate('wx-bot.settings.error.desc'));
  }, [isLost]);

  const isChanging =
    upgrade.version.isUpgrading || (status === 'ready' && (facts.isBinding || facts.isRestarting));
  const look = useEffectEvent(() => {
    if (!isAsking) retry();
    if (!upgrade.isBusy) upgrade.refresh();
  });
  useEffect(() => {
    if (!isChanging) return undefined;
    const timer = setInterval(() => look(), EVERY_MS);
    return () => clearInterval(timer);
  }, [isChanging]);

  return {
    status,
    facts,
    restart,
    upgrade,
    /** After something was changed: an answer that is on its way is older than that. */
    refresh: () => {
      retry();
      upgrade.refresh();
    },
    /** Begins anew, after a failure. */
    reload: () => setAttempt((count) => count + 1),
  };
}
