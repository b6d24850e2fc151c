import { type FormEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { refusalWords } from '~/app/net/refusalWords';
import { Button } from '~/ui/controls/Button';
import { FormField } from '~/ui/controls/FormField';
import { failWhenLate } from '~/ui/load/failWhenLate';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { useSecondClock } from '~/ui/useSecondClock';
import { bindEmail, sendEmailBindCode } from '../../service/userApi';
import { fetchUserProfile, updateCachedUserProfile } from '../../service/userProfileCache';
import './EmailProof.css';

const CODE_LENGTH = 6;
/** So long nobody can ask for another code. */
const WAIT_MS = 60_000;

interface EmailProofProps {
  email: string;
  onBound: () => void;
}

/** Sends a code to an address; whoever can read it there has proved that the address is theirs. */
export function EmailProof({ email, onBound }: EmailProofProps) {
  const { t } = useTranslation();
  const sending = useBusyAction();
  const binding = useBusyAction();
  const [code, setCode] = useState('');
  const [sentAt, setSentAt] = useState(0);
  // Behind the time by up to a second when the code has just been sent.
  const passedMs = Math.max(0, useSecondClock(sentAt > 0) - sentAt);
  const seconds = sentAt ? Math.max(0, Math.ceil((WAIT_MS - passedMs) / 1000)) : 0;

  const send = () =>
    void sending.run('send', () => failWhenLate(sendEmailBindCode(email)), {
      onSuccess: () => {
        setSentAt(Date.now());
        void showToast(t('MyAccountNotificationSendCodeSuccess'));
      },
      onError: (error) => void showToast(refusalWords(error) || t('MyAccountNotificationSendCodeFailed')),
    });
  const bind = (event: FormEvent) => {
    event.preventDefault();
    if (code.length !== CODE_LENGTH) {
      void showToast(t('MyAccountNotificationCodeInvalid'));
      return;
    }
    const readAgain = () => fetchUserProfile({ force: true });
    void binding.run('bind', () => failWhenLate(bindEmail(email, code), readAgain), {
      tell: () => {
        updateCachedUserProfile({ email });
        void showToast(t('MyAccountNotificationBindSuccess'), { icon: 'success' });
      },
      onSuccess: onBound,
      onError: (error) => void showToast(refusalWords(error) || t('MyAccountNotificationBindFailed')),
    });
  };

  return (
    <form onSubmit={bind}>
      <div className="notification-email__line">
        <FormField label={t('MyAccountNotificationCodeLabel')}>
          <input
            inputMode="numeric"
            autoComplete="one-time-code"
            placeholder={t('MyAccountNotificationCodePlaceholder')}
            value={code}
            onChange={({ target }) => setCode(target.value.replace(/\D/g, '').slice(0, CODE_LENGTH))}
          />
        </FormField>
        <Button isSmall isBusy={sending.busyId !== null} disabled={seconds > 0} onClick={send}>
          {seconds > 0
            ? t('MyAccountNotificationResendCountdown', { seconds })
            : t('MyAccountNotificationSendCode')}
        </Button>
      </div>
      <Button
        type="submit"
        kind="filled"
        className="notification-email__bind"
        isBusy={binding.busyId !== null}
        disabled={!code || !sentAt}
      >
        {t('MyAccountNotificationBind')}
      </Button>
    </form>
  );
}
