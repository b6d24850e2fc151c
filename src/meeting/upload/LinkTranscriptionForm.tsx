import { parseUrl } from '~/app/base/links/parseUrl';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { asText } from '../records/rowValues';
import { Button } from '~/ui/controls/Button';
import { FormField } from '~/ui/controls/FormField';
import '~/ui/controls/TextField.css';
import { useBusyAction } from '~/ui/useBusyAction';
import type { MediaUrlTask } from '../data/service/meetingCreation';
import { meetingApi } from '../data/meetingApi';
import type { Meeting } from '../records/Meeting';
import './LinkTranscriptionForm.css';
import './RecordingUploadFooter.css';
import { meetingErrorText } from '../records/meetingErrorText';

interface LinkTranscriptionFormProps {
  language: string;
  /** `isCurrent` says no once its user has left the form. */
  onCreated: (meeting: Meeting, isCurrent: () => boolean) => void;
  onSubmittingChange: (isSubmitting: boolean) => void;
  onCancel: () => void;
  onFeedback: (text: string) => void;
}

/** Who shares a film copies its address together with its title. */
const addressIn = (text: string) => /https?:\/\/[!-~]+/i.exec(text)?.[0] ?? '';

/** Has the service write down what is said in a film behind a link. */
export function LinkTranscriptionForm({
  language,
  onCreated,
  onSubmittingChange,
  onCancel,
  onFeedback,
}: LinkTranscriptionFormProps) {
  const { t } = useTranslation();
  const [link, setLink] = useState('');
  const [title, setTitle] = useState('');
  const { busyId, run } = useBusyAction();
  const url = addressIn(link);

  const create = async () => {
    const found = await meetingApi.parseMediaUrl({ originalUrl: url, language });
    return meetingApi.createMediaUrlTask({
      ...(found as Partial<MediaUrlTask>),
      originalUrl: url,
      title: title.trim() || asText(found.title),
      language,
    });
  };
  const submit = async () => {
    onSubmittingChange(true);
    await run('create', create, {
      tell: onCreated,
      onError: (error) => onFeedback(meetingErrorText(error, 'meeting.error.action')),
    });
    onSubmittingChange(false);
  };
  return (
    <form
      onSubmit={(event) => {
        event.preventDefault();
        void submit();
      }}
    >
      <div className="link-transcription">
        <FormField label={t('meeting.create.videoUrl')}>
          <input
            className="orvex-text-field"
            inputMode="url"
            value={link}
            placeholder={t('meeting.create.videoUrlPlaceholder')}
            onChange={({ target }) => setLink(target.value)}
          />
        </FormField>
        <FormField label={t('meeting.create.taskTitleOptional')}>
          <input
            className="orvex-text-field"
            value={title}
            maxLength={80}
            placeholder={t('meeting.create.autoTitle')}
            onChange={({ target }) => setTitle(target.value)}
          />
        </FormField>
      </div>
      <footer className="recording-upload__footer">
        <Button onClick={onCancel}>{t('meeting.create.cancel')}</Button>
        <Button kind="filled" type="submit" disabled={!parseUrl(url)} isBusy={!!busyId}>
          {t(busyId ? 'meeting.create.creating' : 'meeting.create.parseAndCreate')}
        </Button>
      </footer>
    </form>
  );
}
