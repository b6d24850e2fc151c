import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { Fields } from '~/app/base/records/read';
import { showToast } from '~/ui/showToast';
import { getMeetingSheetContext, type MeetingSheetContext } from '../../getMeetingSheetContext';
import type { Meeting } from '../../records/Meeting';
import { ownErrorText } from '../../records/ownErrorText';
import { RecordingUploadSheet } from '../../upload/RecordingUploadSheet';
import { AiListenSheet } from '../AiListenSheet';
import { DateWheelSheet } from '../DateWheelSheet';
import type { CloseRequest } from '../useSheetClosing';
import { callMeetingSheetRpc } from './callMeetingSheetRpc';
import { createSheetUploadStore } from './createSheetUploadStore';
import './NativeMeetingSheetPage.css';
import { postMeetingSheetAction } from './postMeetingSheetAction';
import { useSheetOfPhone } from './useSheetOfPhone';

const close = () => void postMeetingSheetAction('close');

/** The sheet goes once the other page has taken what came of it. */
async function finish(method: string, payload?: Fields): Promise<void> {
  try {
    await callMeetingSheetRpc(method, payload);
    close();
  } catch (error) {
    void showToast(ownErrorText(error, 'meeting.error.create'), { duration: 1500 });
  }
}

interface FormProps {
  context: MeetingSheetContext;
  onCloseRequestChange: (request: CloseRequest | null) => void;
}

function HostedUpload({ context, onCloseRequestChange }: FormProps) {
  const [store] = useState(createSheetUploadStore);
  useEffect(() => () => store.dispose(), [store]);
  return (
    <RecordingUploadSheet
      hosted
      uploadOnly={context.uploadOnly}
      language={context.language}
      taskStore={store}
      onClose={close}
      onAccepted={() => undefined}
      onCreated={(record) => void finish('created', { record })}
      onViewRecords={() => void finish('view-records')}
      onViewLinks={() => void finish('view-links')}
      onCloseRequestChange={onCloseRequestChange}
    />
  );
}

function HostedForm({ context, onCloseRequestChange }: FormProps) {
  const { kind, language = 'zh-CN', startDate, endDate } = context;
  const form = { hosted: true, onClose: close, onCloseRequestChange };
  if (kind === 'upload')
    return <HostedUpload context={context} onCloseRequestChange={onCloseRequestChange} />;
  if (kind === 'ai') {
    const create = (payload: Fields) => callMeetingSheetRpc('create-ai', payload) as Promise<Meeting>;
    return <AiListenSheet {...form} language={language} createMeeting={create} />;
  }
  const apply = (start: string, end: string) => finish('apply-date', { startDate: start, endDate: end });
  return <DateWheelSheet {...form} startValue={startDate} endValue={endDate} onApply={apply} />;
}

/** All that a meeting sheet of the phone's own shows: a form, whose work is done by the page underneath. */
export function NativeMeetingSheetPage() {
  const { t } = useTranslation();
  const [context] = useState(getMeetingSheetContext);
  const root = useRef<HTMLDivElement>(null);
  const tellCloseRequest = useSheetOfPhone(context, root);
  if (!context) {
    return (
      <p className="meeting-native-sheet-error" role="alert">
        {t('meeting.error.create')}
      </p>
    );
  }
  return (
    <div ref={root} className="meeting-native-sheet">
      <HostedForm context={context} onCloseRequestChange={tellCloseRequest} />
    </div>
  );
}
