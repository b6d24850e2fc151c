import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { recordOf } from '~/app/base/records/read';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { useLoad } from '~/ui/load/useLoad';
import { useReturn } from '~/ui/useReturn';
import { meetingApi } from '../data/meetingApi';
import type { Meeting } from '../records/Meeting';
import { formatMeetingKey } from '../records/meetingKey';
import { MEETING_RECORD_NOT_FOUND } from '../records/MeetingServiceError';
import { aiMeetingPollInterval, aiMeetingStage } from '../records/tasks/aiMeetingTask';

/**
 * A task of the assistant who listens to meetings: asks how far he has got for as long as there is something to wait for,
 * then loads what was written down. `known` is what the list has told of it. Without an id nothing is asked.
 */
export function useAiMeeting(amtgId: number | undefined, known?: Meeting) {
  const language = useAppLanguage();
  const key = amtgId !== undefined && formatMeetingKey('amtg', amtgId);
  const task = useLoad(key, () => meetingApi.getAiMeetingTask(amtgId, language));
  const error = task.status === 'failed' ? task.error : undefined;
  const isMissing = recordOf(error).code === MEETING_RECORD_NOT_FOUND;
  const record = useMemo(
    () => (isMissing ? undefined : task.data ? { ...known, ...task.data } : known),
    [isMissing, task.data, known],
  );
  const stage = aiMeetingStage(record ?? {});
  const isCompleted = !!record && stage === 'completed';
  const detail = useLoad(isCompleted && key, () => meetingApi.getMeeting(String(key), language));

  const interval = key && !isMissing ? aiMeetingPollInterval(stage) : 0;
  const { status, retry } = task;
  const ask = () => {
    if (interval && status !== 'loading') retry();
  };
  const askAgain = useEffectEvent(ask);
  useEffect(() => {
    if (!interval) return undefined;
    const timer = setInterval(() => askAgain(), interval);
    return () => clearInterval(timer);
  }, [interval]);
  useReturn(ask);

  const isLoading = status === 'loading' || (isCompleted && detail.status === 'loading');
  const [isAsked, setIsAsked] = useState(false);
  if (isAsked && !isLoading) setIsAsked(false);
  const refresh = () => {
    setIsAsked(true);
    if (status !== 'loading') retry();
    if (isCompleted && detail.status !== 'loading') detail.retry();
  };

  // The task knows best how far it is.
  const written = isCompleted ? detail.data : undefined;
  const view = useMemo(() => {
    if (!record || !written) return record;
    const { amtgStatus, generationStatus = written.generationStatus } = record;
    return { ...record, ...written, amtgStatus, generationStatus };
  }, [record, written]);
  return { task, detail, view, stage, isMissing, error, refresh, isRefreshing: isAsked && isLoading };
}
