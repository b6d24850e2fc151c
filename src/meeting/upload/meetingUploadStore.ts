import { useSyncExternalStore } from 'react';
import { getArrivalScope } from '~/app/net/accountScope';
import { invalidateMeetingLists } from '../data/cache/meetingCacheInvalidation';
import { markUploadDockReady } from '../uploadDockFlag';
import { createMeetingUploadStore, type MeetingUploadStore } from './createMeetingUploadStore';
import type { MeetingVodError } from './MeetingVodError';
import { dropRecording, uncertainRecording } from './recorder/keptRecording';
import { uploadRecording } from './uploadRecording';

/** Who is here: the same one when the phone names him only after a while. */
export const uploadOwner = (): string => String(getArrivalScope().epoch);

/** The upload of this page. It outlives its screens; a renewed session of the same user doesn't end it. */
export const meetingUploadStore = createMeetingUploadStore({
  upload: async (options) => {
    const { file } = options;
    const onPhase: typeof options.onPhase = (phase) => {
      // From here on its answer may be lost, and the page with it.
      if (phase === 'notifying') uncertainRecording.set(file?.name ?? '');
      options.onPhase?.(phase);
    };
    try {
      const result = await uploadRecording({ ...options, onPhase });
      uncertainRecording.set('');
      void dropRecording(file?.name);
      return result;
    } catch (error) {
      if (!(error as MeetingVodError).outcomeUnknown) uncertainRecording.set('');
      throw error;
    }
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
