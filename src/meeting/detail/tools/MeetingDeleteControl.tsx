/*
 * Offers a delete button for the user's own records that have an `amtgId` and aren't
 * subscriptions. A click goes through `useBusyAction`, which is given the question to ask, the
 * deletion itself and what follows success or failure. Whatever the outcome of the request, the
 * cached lists and the detail are invalidated, so that they aren't taken for current.
 */
import { useTranslation } from 'react-i18next';
import { isNetworkFailure } from '~/app/net/isNetworkFailure';
import { translate } from '~/i18n/translate';
import { confirm } from '~/ui/confirm';
import { IconButton } from '~/ui/controls/IconButton';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import {
  CREATION_SCOPES,
  invalidateMeetingDetail,
  invalidateMeetingLists,
} from '../../data/cache/meetingCacheInvalidation';
import { meetingApi } from '../../data/meetingApi';
import { type Meeting, RELATION } from '../../records/Meeting';
import { isOwnRecord } from '../../records/meetingKey';
import { MEETING_REQUEST_TIMEOUT } from '../../records/MeetingServiceError';

/** Subscriptions end by their star. */
const canDelete = ({ id, amtgId, relationType }: Meeting) =>
  !!amtgId && isOwnRecord(id) && Number(relationType) !== RELATION.subscription;

/**
 * There is no `catch`: a failure still reaches the caller, after the caches have been invalidated,
 * and ends in `tellFailure`.
 */
async function deleteMeeting({ id, amtgId }: Meeting, language: string): Promise<void> {
  try {
    await meetingApi.deleteAmtg(amtgId, language);
  } finally {
    // Also after a failure: it may have come that far.
    invalidateMeetingLists(CREATION_SCOPES);
    invalidateMeetingDetail(id);
  }
}

function tellFailure(error: unknown): void {
  // `Object` turns null or undefined into an empty object, so reading `code` can't throw. The
  // timeout is asked about first and wins over a network failure.
  const isLate = Object(error).code === MEETING_REQUEST_TIMEOUT;
  const reason = isLate ? 'timeout' : isNetworkFailure(error) ? 'networkError' : 'failed';
  void showToast(translate(`meeting.delete.${reason}`));
}

interface MeetingDeleteControlProps {
  meeting: Meeting;
  language: string;
  onDeleted: (meeting: Meeting) => void;
}

/** Takes a record of the user's own away, once he has said so. */
export function MeetingDeleteControl({ meeting, language, onDeleted }: MeetingDeleteControlProps) {
  const { t } = useTranslation();
  const { busyId, run } = useBusyAction();
  // This return has to stay below the hooks, which React needs in the same order at each render.
  if (!canDelete(meeting)) return null;
  // The title stands on a line of its own in the question, so the user sees which record he is
  // about to lose.
  const ask = () =>
    confirm({
      title: t('meeting.delete.confirmTitle'),
      content: `${t('meeting.delete.confirmHint')}\n${meeting.title}`,
      cancelText: t('meeting.delete.cancel'),
      confirmText: t('meeting.delete.confirm'),
      isDangerous: true,
    });
  return (
    <IconButton
      icon="trash"
      label={t(busyId ? 'meeting.delete.pending' : 'meeting.delete.action')}
      aria-busy={!!busyId}
      disabled={!!busyId}
      onClick={() =>
        void run('delete', () => deleteMeeting(meeting, language), {
          confirm: ask,
          tell: () => void showToast(t('meeting.delete.success')),
          onSuccess: () => onDeleted(meeting),
          onError: tellFailure,
        })
      }
    />
  );
}
