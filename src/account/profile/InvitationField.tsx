import { type FormEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { refusalWords } from '~/app/net/refusalWords';
import { Button } from '~/ui/controls/Button';
import { FormField } from '~/ui/controls/FormField';
import { failWhenLate } from '~/ui/load/failWhenLate';
import { showToast } from '~/ui/showToast';
import type { BusyActionRunner } from '~/ui/useBusyAction';
import { bindReferralCode } from '../service/userApi';
import './InvitationField.css';

/** Says whose invitation the user has followed. */
export function InvitationField({ action: { busyId, run } }: { action: BusyActionRunner }) {
  const { t } = useTranslation();
  const [code, setCode] = useState('');
  const bind = (event: FormEvent) => {
    event.preventDefault();
    const words = code.trim();
    if (!words) return;
    void run('bind', () => failWhenLate(bindReferralCode(words)), {
      tell: () => void showToast(t('MyAccountInvitationCodeBindSuccess'), { icon: 'success' }),
      onSuccess: () => setCode(''),
      onError: (error) => void showToast(refusalWords(error) || t('MyAccountInvitationCodeBindFailed')),
    });
  };
  return (
    <form className="profile-editor__line" onSubmit={bind}>
      <FormField label={t('MyAccountInvitationCodeLabel')}>
        <input
          id="profile-invitation-code"
          autoComplete="off"
          maxLength={20}
          placeholder={t('MyAccountInvitationCodePlaceholder')}
          disabled={busyId !== null}
          value={code}
          onChange={({ target }) => setCode(target.value)}
        />
      </FormField>
      <Button type="submit" isBusy={busyId === 'bind'} disabled={busyId === 'save' || !code.trim()}>
        {t('MyAccountInvitationCodeBind')}
      </Button>
    </form>
  );
}
