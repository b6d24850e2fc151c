import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { getDebugMode } from '~/app/base/debugMode';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { Card } from '~/ui/cards/Card';
import { Button } from '~/ui/controls/Button';
import { FormField } from '~/ui/controls/FormField';
import { AccountPage } from '../../AccountPage';
import { useUserProfile } from '../../service/useUserProfile';
import { EmailProof } from './EmailProof';
import './NotificationSettingsPage.css';
import { PushPermissionRow } from './PushPermissionRow';

const EMAIL_PATTERN = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;
const MAX_LENGTH = 100;

/** The address at which the user hears of finished tasks. A new one has to be proved. */
function EmailCard() {
  const { t } = useTranslation();
  const { email } = useUserProfile();
  /** Nothing unless a new address is being written. */
  const [typed, setTyped] = useState<string>();
  const field = useRef<HTMLInputElement>(null);
  const isEditing = typed !== undefined;
  const address = typed?.trim() ?? '';
  const isWhole = EMAIL_PATTERN.test(address);
  useEffect(() => {
    if (isEditing) field.current?.focus();
  }, [isEditing]);
  return (
    <Card className="notification-email">
      <header className="notification-email__head">
        <h2>{t('MyAccountNotificationEmailLabel')}</h2>
        <span className={email ? 'is-bound' : undefined}>
          {t(email ? 'MyAccountNotificationStatusBound' : 'MyAccountNotificationStatusUnbound')}
        </span>
      </header>
      <p className="notification-email__hint">{t('MyAccountNotificationDesc')}</p>
      <FormField label={t('MyAccountNotificationEmailInputLabel')}>
        <input
          ref={field}
          type="email"
          autoComplete="email"
          maxLength={MAX_LENGTH}
          placeholder={t('MyAccountNotificationEmailPlaceholder')}
          disabled={!isEditing}
          value={typed ?? email}
          onChange={({ target }) => setTyped(target.value)}
        />
      </FormField>
      {address && !isWhole && (
        <p className="notification-email__hint">{t('MyAccountNotificationEmailInvalid')}</p>
      )}
      <Button isSmall disabled={isEditing} onClick={() => setTyped(email)}>
        {t('MyAccountNotificationEditEmail')}
      </Button>
      {/* A code proves one address: another one begins anew. */}
      {isWhole && <EmailProof key={address} email={address} onBound={() => setTyped(undefined)} />}
    </Card>
  );
}

/** Where notices go. */
export function NotificationSettingsPage() {
  const { t } = useTranslation();
  return (
    <AccountPage title={t('MyAccountNotification')} name="notification">
      <EmailCard key={useOwnerKey()} />
      {getDebugMode().value && <PushPermissionRow />}
    </AccountPage>
  );
}
