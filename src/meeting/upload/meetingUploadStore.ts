import { useSyncExternalStore } from 'react';
import { getArrivalScope } from '~/app/net/accountScope';
import { invalidateMeetingLists } from '../data/cache/meetingCacheInvalidation';
import { markUploadDockReady } from '../uploadDockFlag';
import {
  createMeetingUploadStore,
  isOutcomeUnknown,
  type MeetingUploadStore,
} from './createMeetingUploadStore';
import { dropRecording, uncertainRecording } from './recorder/keptRecording';
import { uploadRecording } from './uploadRecording';

/** Who is here: the same one when the phone names him only after a while. */
export const uploadOwner = (): string => String(getArrivalScope().epoch);

/** The upload of this page. It outlives its screens; a renewed session of the same user doesn't end it. */
export const meetingUploadStore = createMeetingUploadStore({
  upload: async (options) => {
    const onPhase: typeof options.onPhase = (phase) => {
      if (phase === 'notifying') uncertainRecording.set(options.file?.name ?? '');
      options.onPhase?.(phase);
    };
    const result = await uploadRecording({ ...options, onPhase }).catch((error: unknown) => {
      if (!isOutcomeUnknown({ phase: 'failed', error: error as Error })) uncertainRecording.set('');
      throw error;
    });
    uncertainRecording.set('');
    void dropRecording(options.file?.name);
    return result;
  },
  getSession: uploadOwner,
  onAccepted: () => invalidateMeetingLists(['uploads']),
});
meetingUploadStore.subscribe(markUploadDockReady);

export const useMeetingUploadSnapshot = (store: MeetingUploadStore = meetingUploadStore) =>
  useSyncExternalStore(store.subscribe, store.getSnapshot);

/** For lists of uploads: it changes when there is a new one. */
export const useUploadAcceptedRevision = (): number =>
  useSyncExternalStore(meetingUploadStore.subscribe, () => meetingUploadStore.getSnapshot().acceptedRevision);
