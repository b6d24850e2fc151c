/*
 * Sends a user's wish for an expert as app feedback under a time limit, and says in a toast how it
 * went. The `kind` picks the texts and the source that goes with the feedback.
 */
import { submitAppFeedback } from '~/account/service/feedbackApi';
import { withTimeLimit } from '~/app/net/withTimeLimit';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { EXPERT_TEAM_LINKS } from './expertSeats';

/**
 * The keys must also exist in `EXPERT_TEAM_LINKS`, since the same `kind` looks up the source
 * there.
 */
const wishes = {
  nominate: { done: 'ExpertReserveSuccess', failed: 'ExpertReserveError' },
  cocreate: { done: 'ExpertCoCreateSuccess', failed: 'ExpertCoCreateError' },
};

/** Tells the editors which expert a user would like to have. */
export function useExpertWish(kind: keyof typeof wishes, onSent: () => void) {
  const { busyId, run } = useBusyAction();
  const { done, failed } = wishes[kind];
  const send = (content: string) => {
    const wish = { source: EXPERT_TEAM_LINKS[kind], content };
    void run(kind, () => withTimeLimit((signal) => submitAppFeedback(wish, { signal })), {
      tell: () => void showToast(translate(done)),
      onSuccess: onSent,
      onError: () => void showToast(translate(failed), { icon: 'fail' }),
    });
  };
  return { send, isSending: busyId !== null };
}
