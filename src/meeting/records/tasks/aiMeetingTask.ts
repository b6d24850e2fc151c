import { recordOf } from '~/app/base/records/read';
import type { GenerationStatus, Meeting } from '../Meeting';
import { isAiListenTask } from '../ownership/meetingOwnership';

/** How far the assistant has got that listens to a meeting. */
export type AiMeetingStage = 'created' | 'waiting' | 'listening' | 'processing' | 'completed' | 'failed';

const STAGES: Record<number, AiMeetingStage> = {
  [-1]: 'failed',
  0: 'created',
  11: 'waiting',
  20: 'listening',
  22: 'failed',
  23: 'failed',
  26: 'failed',
  40: 'processing',
  50: 'failed',
  51: 'completed',
  52: 'completed',
  53: 'completed',
  59: 'completed',
};

/** The page of a task, or "" for any other record. */
export function aiMeetingRoute(meeting: Partial<Meeting>): string {
  const id =
    Number(meeting.amtgId) > 0 ? Number(meeting.amtgId) : Number(/^amtg:(\d+)$/.exec(meeting.id ?? '')?.[1]);
  return isAiListenTask(meeting) && Number.isFinite(id) ? `/meeting/ai/${id}` : '';
}

export function aiMeetingStage(task: Partial<Meeting>): AiMeetingStage {
  const { amtgStatus, status, hasMinutes, hasCaption, hasAbstract, generationStatus } = task;
  const known = STAGES[Number(amtgStatus)];
  if (known) return known;
  if (status === 'replay' || hasMinutes || hasCaption || hasAbstract) return 'completed';
  const isNew = Number.isNaN(Number(amtgStatus)) && isAiListenTask(task) && !generationStatus;
  return status === 'processing' && !isNew ? 'processing' : 'created';
}

export interface AiMeetingStep {
  key: 'caption' | 'summary' | 'abstract';
  labelKey: string;
  state: 'ready' | 'processing' | 'failed' | 'waiting';
}

const STEPS = [
  { key: 'caption', labelKey: 'meeting.aiDetail.step.transcript', status: 'captionStatus' },
  { key: 'summary', labelKey: 'meeting.aiDetail.step.minutes', status: 'summaryStatus' },
  { key: 'abstract', labelKey: 'meeting.aiDetail.step.abstract', status: 'abstractStatus' },
] as const;

const STEP_STATES: Record<string, AiMeetingStep['state']> = {
  1: 'processing',
  2: 'ready',
  3: 'failed',
  '-1': 'failed',
};

export function aiMeetingSteps({ generationStatus }: Partial<Meeting>): AiMeetingStep[] {
  const steps: GenerationStatus = recordOf(generationStatus);
  return STEPS.map(({ key, labelKey, status }) => ({
    key,
    labelKey,
    state: STEP_STATES[Number(steps[status])] ?? 'waiting',
  }));
}

const POLL_INTERVALS: Record<AiMeetingStage, number> = {
  listening: 8000,
  processing: 8000,
  created: 15_000,
  waiting: 30_000,
  completed: 0,
  failed: 0,
};

/** Milliseconds until a task is worth asking about again; 0 when it is over. */
export const aiMeetingPollInterval = (stage: AiMeetingStage): number => POLL_INTERVALS[stage];
