import { useState } from 'react';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { askUntil } from '../askUntil';
import { wxBotApi, wxRefusalText, type WxRestartSession } from '../wxBotApi';
import { restartWords, runningRestartIn } from './restartWords';

const begun = (message: string): WxRestartSession => ({
  status: 'running',
  step: 'preparing_snapshot',
  message,
});

const tellFailure = (failure?: unknown) =>
  void showToast(wxRefusalText(failure) || translate('wx-bot.settings.error.restartFailed'));

/** Restarts the cloud service, or joins a restart that runs already, and follows it to its end. */
export function useRuntimeRestart(onCompleted: () => void) {
  const { busyId, run } = useBusyAction();
  const [session, setSession] = useState<WxRestartSession>();

  const begin = async () => {
    try {
      return (await wxBotApi.restartRuntime()).restartSessionId;
    } catch (refusal) {
      const running = runningRestartIn(wxRefusalText(refusal));
      if (!running) throw refusal;
      setSession(begun(translate('wx-bot.settings.toast.polling')));
      return running;
    }
  };

  const follow = async (id: string, isWanted: () => boolean) => {
    if (!id) return tellFailure();
    try {
      const end = await askUntil({
        ask: () => wxBotApi.getRuntimeRestartSession(id),
        isOver: ({ status }) => status === 'completed' || status === 'failed',
        tell: setSession,
        isWanted,
      });
      if (!end) return undefined;
      const isDone = end.status === 'completed';
      const words = isDone ? 'wx-bot.settings.toast.restartSuccess' : 'wx-bot.settings.toast.restartFailed';
      void showToast(end.message || translate(words));
      if (isDone) onCompleted();
    } catch {
      if (isWanted()) tellFailure();
    }
    return undefined;
  };

  const start = () => {
    const words = translate('wx-bot.settings.toast.restarting');
    setSession(begun(words));
    void showToast(words);
    void run('restart', begin, { onSuccess: follow, onError: tellFailure });
  };

  const isAsked = busyId !== null;
  return { isAsked, words: isAsked && session ? restartWords(session) : '', start };
}
