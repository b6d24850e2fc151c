import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useLocation, useNavigate } from 'react-router';
import {
  isFallbackReason,
  type MeetingSheetResult,
  watchMeetingSheetResults,
} from '../../sheet/meetingSheetResults';
import { openNativeMeetingSheet } from '../../sheet/openNativeMeetingSheet';
import type { MeetingUploadTask } from '../createMeetingUploadStore';
import { meetingUploadStore } from '../meetingUploadStore';

const ORIGIN = 'global-upload';

/** What the dock leads to: a sheet of the phone's own, or one of the page, in the language of the upload. */
export function useUploadDetails() {
  const navigate = useNavigate();
  // The phone's own ways to a screen give it no key.
  const visit = useLocation();
  const { pathname } = visit;
  const [openLanguage, setOpenLanguage] = useState<string>();
  /** While the phone's sheet is open. */
  const nativeLanguage = useRef<string>(undefined);
  /** An upload that was taken goes once its details were seen. */
  const seenId = useRef<MeetingUploadTask['id']>(undefined);

  const forgetSeen = () => {
    const current = meetingUploadStore.getSnapshot().task;
    if (seenId.current !== undefined && current?.id === seenId.current) void meetingUploadStore.dismiss();
    seenId.current = undefined;
  };
  const close = () => {
    forgetSeen();
    setOpenLanguage(undefined);
  };
  const viewRecords = () => {
    close();
    void navigate('/meeting', { state: { uploadRecords: true } });
  };
  const open = ({ id, phase, language }: MeetingUploadTask) => {
    seenId.current = phase === 'accepted' ? id : undefined;
    if (openNativeMeetingSheet('upload', { language, origin: ORIGIN, uploadOnly: true }))
      nativeLanguage.current = language;
    else setOpenLanguage(language);
  };

  const arrive = useEffectEvent(() => {
    close();
    meetingUploadStore.syncSession();
  });
  useEffect(() => arrive(), [visit]);

  const answer = useEffectEvent((result: MeetingSheetResult) => {
    const language = nativeLanguage.current;
    if (language === undefined || result.kind !== 'upload' || result.origin !== ORIGIN) return;
    // The lists go there by themselves.
    const isElsewhere = pathname !== '/meeting';
    switch (result.action) {
      case 'fallback':
        nativeLanguage.current = undefined;
        setOpenLanguage(language);
        break;
      case 'closed':
        if (isFallbackReason(result.reason)) break;
        nativeLanguage.current = undefined;
        forgetSeen();
        break;
      case 'view-records':
        if (isElsewhere) void navigate('/meeting', { state: { uploadRecords: true } });
        break;
      case 'view-links':
      case 'created':
        if (isElsewhere) void navigate('/meeting?view=network');
        break;
      default:
    }
  });
  useEffect(() => watchMeetingSheetResults((result) => answer(result)), []);

  return { openLanguage, open, close, viewRecords };
}
