import type { NavigateFunction } from 'react-router';
import { nativeGoBack } from '~/app/host/navigation/pageNavigation';

interface Options {
  /** Towards the uploads, or towards the meetings that the assistant has listened to. */
  uploads?: boolean;
  ai?: boolean;
}

/** Leaves a meeting towards the list, the way it was entered. */
export function backToMeetingList(
  navigate: NavigateFunction,
  { uploads = false, ai = false }: Options = {},
): void {
  const { idx } = (window.history.state ?? {}) as { idx?: number };
  if (Number(idx) > 0) return void navigate(-1);
  if (nativeGoBack()) return;
  void navigate(ai && !uploads ? '/meeting?view=ai' : '/meeting', {
    replace: true,
    state: { uploadRecords: uploads },
  });
}
