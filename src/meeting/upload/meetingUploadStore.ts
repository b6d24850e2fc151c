import { useSyncExternalStore } from 'react';
import { invalidateMeetingLists } from '../data/cache/meetingCacheInvalidation';
import { meetingCacheIdentity } from '../data/cache/meetingStorage';
import { markUploadDockReady } from '../uploadDockFlag';
import { createMeetingUploadStore, type MeetingUploadStore } from './createMeetingUploadStore';
import { uploadRecording } from './uploadRecording';

/** The upload of this page. It outlives its screens; a renewed session of the same user doesn't end it. */
export const meetingUploadStore = createMeetingUploadStore({
  upload: uploadRecording,
  getSession: meetingCacheIdentity,
  onAccepted: () => invalidateMeetingLists(['uploads']),
});
meetingUploadStore.subscribe(markUploadDockReady);

export const useMeetingUploadSnapshot = (store: MeetingUploadStore = meetingUploadStore) =>
  useSyncExternalStore(store.subscribe, store.getSnapshot);

/** For lists of uploads: it changes when there is a new one. */
export const useUploadAcceptedRevision = (): number =>
  useSyncExternalStore(meetingUploadStore.subscribe, () => meetingUploadStore.getSnapshot().acceptedRevision);
