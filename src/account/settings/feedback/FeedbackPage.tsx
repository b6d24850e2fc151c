import { type FormEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { getAccountScope } from '~/app/net/accountScope';
import { sendTyped } from '~/app/net/typedTexts';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { useTypedText } from '~/app/net/useTypedText';
import { withTimeLimit } from '~/app/net/withTimeLimit';
import { Button } from '~/ui/controls/Button';
import { ChoiceRows } from '~/ui/controls/ChoiceRows';
import { TextArea } from '~/ui/controls/TextArea';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { AccountPage } from '../../AccountPage';
import { submitAppFeedback, uploadFeedbackImages } from '../../service/feedbackApi';
import { SettingsSection } from '../SettingsRow';
import './FeedbackPage.css';
import { FeedbackPictures } from './FeedbackPictures';

const FIELD = 'feedback';
const TYPES = ['bug', 'suggestion', 'other'];
const LEAST_LETTERS = 5;
const MAX_LETTERS = 1000;
/** Pictures take a while on slow lines. */
const LIMIT_MS = 60_000;

function FeedbackForm() {
  const { t } = useTranslation();
  const stepBack = useStepBack();
  const { busyId, run } = useBusyAction();
  const [type, setType] = useState('');
  const [content, setContent] = useTypedText(FIELD);
  const [pictures, setPictures] = useState<readonly File[]>([]);

  const submit = (event: FormEvent) => {
    event.preventDefault();
    const words = content.trim();
    const fault =
      (!type && 'MyAccountFeedbackTypeEmpty') ||
      (words.length < LEAST_LETTERS && 'MyAccountFeedbackMinLength');
    if (fault) {
      void showToast(t(fault));
      return;
    }
    const scope = getAccountScope();
    const send = async (signal: AbortSignal) => {
      const sender = { scope, signal };
      const images = await uploadFeedbackImages(pictures, sender);
      await submitAppFeedback({ source: 'personalCenter', type, content: words, images }, sender);
    };
    void run('submit', () => sendTyped({ [FIELD]: content }, () => withTimeLimit(send, LIMIT_MS)), {
      // One step back may close the page, and the words with it.
      tell: (_done, isCurrent) =>
        showToast(t('feedback_submit_success'), {
          icon: 'success',
          maskClickable: false,
          afterClose: () => isCurrent() && stepBack(),
        }),
      onError: () => void showToast(t('feedback_submit_failed'), { icon: 'fail' }),
    });
  };
  return (
    <form onSubmit={submit}>
      <SettingsSection title={t('MyAccountFeedbackTypeLabel')}>
        <ChoiceRows
          label={t('MyAccountFeedbackTypeLabel')}
          options={TYPES.map((key) => ({
            key,
            label: t(`MyAccountFeedbackType_${key}`),
            description: t(`MyAccountFeedbackTypeDesc_${key}`),
          }))}
          value={type}
          onChoose={setType}
        />
      </SettingsSection>
      <label className="feedback-page__label" htmlFor="feedback-content">
        {t('MyAccountFeedbackContentLabel')}
      </label>
      <TextArea
        id="feedback-content"
        className="feedback-page__content"
        rows={5}
        maxLength={MAX_LETTERS}
        placeholder={t('MyAccountFeedbackPlaceholder')}
        value={content}
        onChange={setContent}
      />
      <FeedbackPictures pictures={pictures} onChange={setPictures} />
      <Button type="submit" kind="filled" className="feedback-page__submit" isBusy={busyId !== null}>
        {t('MyAccountFeedbackSubmit')}
      </Button>
    </form>
  );
}

/** What users find wrong or wish for. */
export function FeedbackPage() {
  const { t } = useTranslation();
  const owner = useOwnerKey();
  return (
    <AccountPage title={t('MyAccountFeedbackDialogTitle')} name="feedback">
      <FeedbackForm key={owner} />
    </AccountPage>
  );
}
