import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { copyAnswer } from '~/app/host/copyText';
import { runAccountScopedRequest } from '~/app/net/runAccountScopedRequest';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { Card } from '~/ui/cards/Card';
import { confirm } from '~/ui/confirm';
import { Button } from '~/ui/controls/Button';
import { failWhenLate } from '~/ui/load/failWhenLate';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { AccountPage } from '../AccountPage';
import { type ApiKey, copyApiKey, createApiKey, deleteApiKey, listApiKeys } from '../service/apiKeyApi';
import './ApiKeyPage.css';

/** The key itself is seen by nobody: it goes from the service to the clipboard, unless the user has gone meanwhile. */
async function copyKey({ id }: ApiKey): Promise<void> {
  const answer = runAccountScopedRequest(() => copyApiKey(id), { write: true });
  if (!(await copyAnswer(answer))) throw new Error('The clipboard has not taken the key');
}

/** A user has one key at most; what else the service lists is of former times. */
function ApiKeyCard() {
  const { t } = useTranslation();
  const { busyId, run } = useBusyAction();
  /** How often the user has changed something: then nothing of the former list holds. */
  const [edition, setEdition] = useState(0);
  const keys = useLoad(`api keys ${edition}`, listApiKeys);
  const apiKey = keys.data?.[0];

  const succeed = (text: string) => () => void showToast(text, { icon: 'success' });
  const fail = (text: string) => () => {
    void showToast(text, { icon: 'fail' });
    // What nobody has answered may have been done all the same.
    keys.retry();
  };
  const create = () =>
    void run('create', () => failWhenLate(createApiKey(), keys.retry), {
      tell: succeed(t('MyAccountApiKeyCreateSuccess')),
      onSuccess: () => setEdition(edition + 1),
      onError: fail(t('MyAccountApiKeyCreateFailed')),
    });
  const copy = (key: ApiKey) =>
    void run('copy', () => failWhenLate(copyKey(key)), {
      tell: succeed(t('MyAccountApiKeyCopied')),
      onError: fail(t('MyAccountApiKeyCopyFailed')),
    });
  const remove = (key: ApiKey) =>
    void run('delete', () => failWhenLate(deleteApiKey(key.id), keys.retry), {
      confirm: () =>
        confirm({
          title: t('MyAccountApiKeyDeleteTitle'),
          content: t('MyAccountApiKeyDeleteDescription'),
          cancelText: t('MyAccountApiKeyDeleteCancel'),
          confirmText: t('MyAccountApiKeyDeleteConfirm'),
          isDangerous: true,
        }),
      tell: succeed(t('MyAccountApiKeyDeleteSuccess')),
      onSuccess: () => setEdition(edition + 1),
      onError: fail(t('MyAccountApiKeyDeleteFailed')),
    });

  return (
    <Card className="api-key-card">
      <h2>{t('MyAccountApiKey')}</h2>
      <p>{t('MyAccountApiKeyDescription')}</p>
      {apiKey ? (
        <>
          <code>{apiKey.maskedApiKey || '--'}</code>
          <div className="api-key-card__buttons">
            <Button isBusy={busyId === 'copy'} disabled={busyId === 'delete'} onClick={() => copy(apiKey)}>
              {t(busyId === 'copy' ? 'MyAccountApiKeyCopying' : 'MyAccountApiKeyCopy')}
            </Button>
            <Button
              kind="dangerous"
              isBusy={busyId === 'delete'}
              disabled={busyId === 'copy'}
              onClick={() => remove(apiKey)}
            >
              {t(busyId === 'delete' ? 'MyAccountApiKeyDeleting' : 'MyAccountApiKeyDelete')}
            </Button>
          </div>
        </>
      ) : (
        keys.data && (
          <Button kind="filled" isBusy={busyId === 'create'} onClick={create}>
            {t(busyId === 'create' ? 'MyAccountApiKeyCreating' : 'MyAccountApiKeyCreate')}
          </Button>
        )
      )}
      <LoadState of={keys} waiting={t('MyAccountApiKeyLoading')} failed={t('MyAccountApiKeyLoadFailed')} />
    </Card>
  );
}

/** The key with which the user's own programs call the agents. */
export function ApiKeyPage() {
  const { t } = useTranslation();
  return (
    <AccountPage title={t('MyAccountApiKey')} name="api-key">
      <ApiKeyCard key={useOwnerKey()} />
    </AccountPage>
  );
}
