/*
 * Takes the text of an invitation and sends it, trimmed, to have a meeting created that the
 * assistant joins. The text and the last error are local state; the busy flag from useBusyAction
 * locks the field, marks the form as saving and holds back closing. A success goes to onCreated
 * or, without it, to onClose. A failure appears below the field, and the text stays for another
 * try.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { FormField } from '~/ui/controls/FormField';
import { TextArea } from '~/ui/controls/TextArea';
import { FormSheetContent } from '~/ui/sheet/FormSheetContent';
import { showToast } from '~/ui/showToast';
import { tellBeside } from '~/ui/tellBeside';
import { useBusyAction } from '~/ui/useBusyAction';
import { meetingApi } from '../data/meetingApi';
import type { Meeting } from '../records/Meeting';
import { ownErrorText } from '../records/ownErrorText';
import './AiListenSheet.css';
import { MeetingSheetFrame } from './MeetingSheetFrame';
import { type MeetingFormProps, useSheetClosing } from './useSheetClosing';

interface AiListenSheetProps extends MeetingFormProps {
  /**
   * Goes only into the default createMeeting. A createMeeting that is passed in gets meetingInfo
   * alone and has to settle the language itself.
   */
  language: string;
  /** The meeting service by itself, unless another page asks it. */
  createMeeting?: (form: { meetingInfo: string }) => Promise<Meeting>;
  /** The assistant will be there. `isCurrent` says no once its user has left the sheet. Without this the sheet closes. */
  onCreated?: (meeting: Meeting, isCurrent: () => boolean) => void;
}

/** Longer than any invitation, with its numbers to dial in. */
const MAX_LENGTH = 5000;

/** Sends the assistant to an online meeting, to which the user has an invitation. */
export function AiListenSheet({
  language,
  createMeeting = (form) => meetingApi.createAiMeeting({ ...form, language }),
  onCreated,
  ...form
}: AiListenSheetProps) {
  const { t } = useTranslation();
  const [invitation, setInvitation] = useState('');
  const [failure, setFailure] = useState('');
  const { busyId, run } = useBusyAction();
  const isBusy = busyId !== null;
  // False from this callback refuses the closing: while the request runs, the user gets a toast
  // with the reason instead.
  const { requestClose, frame } = useSheetClosing(form, () => {
    if (isBusy) void showToast(t('meeting.create.creating'), { duration: 1500 });
    return !isBusy;
  });

  const create = () => {
    // Otherwise the error of the last try would stay on screen while the new one runs.
    setFailure('');
    // The button is disabled by the same trim, so "  x " is sent as "x" and mere spaces can't be
    // sent. With onCreated given, onSuccess is undefined: closing the sheet is then left to
    // whoever passed it.
    void run('create', () => createMeeting({ meetingInfo: invitation.trim() }), {
      tell: onCreated,
      onSuccess: onCreated ? undefined : form.onClose,
      onError: tellBeside(setFailure, (error) => ownErrorText(error, 'meeting.error.create')),
    });
  };
  const title = t('meeting.create.aiTitle');
  return (
    <MeetingSheetFrame {...frame} title={title} isBusy={isBusy}>
      <FormSheetContent
        title={title}
        onClose={requestClose}
        avoidsKeyboard={!form.hosted}
        isSaving={isBusy}
        save={{
          label: t('meeting.create.createAi'),
          busyLabel: t('meeting.create.creating'),
          isDisabled: !invitation.trim(),
          onClick: create,
        }}
      >
        <p className="ai-listen__note">{t('meeting.create.inviteDescription')}</p>
        <FormField label={t('meeting.create.inviteLabel')}>
          <TextArea
            rows={6}
            maxLength={MAX_LENGTH}
            disabled={isBusy}
            value={invitation}
            placeholder={t('meeting.create.invitePlaceholder')}
            onChange={setInvitation}
          />
        </FormField>
        <p className="ai-listen__note">{t('meeting.create.inviteExample')}</p>
        {failure && (
          <p className="ai-listen__failure" role="alert">
            {failure}
          </p>
        )}
      </FormSheetContent>
    </MeetingSheetFrame>
  );
}
