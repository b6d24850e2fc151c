import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { type AccountScope, getAccountScope, isAccountScopeCurrent } from '~/app/net/accountScope';
import { useLatest } from '~/app/net/useLatest';
import {
  type DigitalHumanProfile,
  getDigitalHumanProfile,
  saveDigitalHumanProfile,
} from '~/chat/partners/digitalHumanApi';
import { enableLink } from '~/chat/partners/linkApi';
import { failWhenLate } from '~/ui/load/failWhenLate';
import { showToast } from '~/ui/showToast';
import { tellBeside } from '~/ui/tellBeside';
import { useBusyAction } from '~/ui/useBusyAction';

/** Long enough to read that it has worked. */
const NOTICE_MS = 600;

/** Who has activated links since the page was loaded: the service may still say otherwise for a moment. */
let activatedBy: AccountScope | undefined;

export const hasJustActivated = (): boolean => isAccountScopeCurrent(activatedBy);

/** The advisor's card, as far as it is asked for at the start, and the activation with it. */
export function useActivation(onActivated: () => void) {
  const { t } = useTranslation();
  const [card, setCard] = useState({ name: '', org: '' });
  const [outcome, setOutcome] = useState<'nameless' | 'failed' | 'activated'>();
  const isEdited = useRef(false);
  /** Saving replaces the whole card, also what isn't asked for here. */
  const stored = useRef<Promise<DigitalHumanProfile | null>>(undefined);
  const { busyId, run } = useBusyAction();
  const latest = useLatest();

  const fill = useEffectEvent((profile: DigitalHumanProfile | null) => {
    if (profile && !isEdited.current) setCard({ name: profile.displayName, org: profile.organizationName });
  });
  useEffect(() => {
    const isLatest = latest();
    stored.current = getDigitalHumanProfile();
    stored.current.then(
      (profile) => isLatest() && fill(profile),
      () => undefined,
    );
  }, [latest]);

  const edit = (change: Partial<typeof card>) => {
    isEdited.current = true;
    setCard({ ...card, ...change });
    if (outcome === 'nameless') setOutcome(undefined);
  };

  const save = async () => {
    const [displayName, organizationName] = [card.name.trim(), card.org.trim()];
    stored.current = stored.current?.catch(() => getDigitalHumanProfile());
    const { phone = '', avatarUrl = '' } = (await stored.current) ?? {};
    await saveDigitalHumanProfile({ displayName, organizationName, phone, avatarUrl });
    await enableLink();
  };
  /** False when the name is missing. */
  const activate = () => {
    if (!card.name.trim()) {
      setOutcome('nameless');
      return false;
    }
    setOutcome(undefined);
    void run('activate', () => failWhenLate(save()), {
      tell: (_done, isCurrent) => {
        if (isCurrent()) return;
        activatedBy = getAccountScope();
        void showToast(t('link.activated'), { icon: 'success' });
      },
      onError: tellBeside(
        () => setOutcome('failed'),
        () => t('linkActivationSubmitError'),
      ),
      onSuccess: (_result, isCurrent) => {
        const advisor = getAccountScope();
        setOutcome('activated');
        setTimeout(() => {
          activatedBy = advisor;
          if (isCurrent()) onActivated();
        }, NOTICE_MS);
      },
    });
    return true;
  };

  const isBusy = busyId !== null;
  return { card, edit, activate, outcome, isBusy, isLocked: isBusy || outcome === 'activated' };
}
