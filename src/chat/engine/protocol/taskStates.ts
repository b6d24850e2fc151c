import type { TaskState } from './StreamEvent';

/*
 * "Ended" means something else to each part of the conversation. All seven readings are meant; they stand side by side
 * so that nobody unifies them by mistake.
 */
const states = <State extends string>(...list: State[]): ReadonlySet<string> => new Set<string>(list);

/** The task runs: it can be stopped, and a broken stream is worth resuming. */
const ACTIVE_STATES = states<TaskState>('submitted', 'working');

/** The task is over for good. */
const FINISHED_STATES = states<TaskState>('completed', 'failed', 'canceled', 'cancelled', 'rejected');

/** The turn is over: the task ended, or waits for the user. */
const TURN_ENDING_STATES = states<TaskState>(
  'completed',
  'failed',
  'canceled',
  'cancelled',
  'rejected',
  'input-required',
  'auth-required',
);

/** What is pending is shown at once instead of with the next flush. */
const FLUSHING_STATES = states<TaskState>('input-required', 'completed', 'failed', 'canceled', 'unknown');

/** The answer may be read aloud. */
const READABLE_STATES = states<TaskState>('completed', 'input-required');

/** An answer is drawn as ended; older services report "error" and "aborted". */
const SETTLED_ANSWER_STATES = states(
  'completed',
  'input-required',
  'auth-required',
  'failed',
  'error',
  'aborted',
  'canceled',
  'cancelled',
  'rejected',
  'unknown',
);

/** The answer ended before it was whole. */
const BROKEN_OFF_STATES = states('failed', 'error', 'aborted', 'canceled', 'cancelled', 'rejected');

/** The work of one agent of a team, or of one tool call, has ended. */
const ENDED_WORK_STATUSES = states(
  'completed',
  'success',
  'succeeded',
  'done',
  'failed',
  'error',
  'aborted',
  'canceled',
  'cancelled',
);

type State = string | null | undefined;

export const isTaskActive = (state: State): boolean => ACTIVE_STATES.has(state ?? '');
export const isTaskFinished = (state: State): boolean => FINISHED_STATES.has(state ?? '');
export const isTurnEnding = (state: State): boolean => TURN_ENDING_STATES.has(state ?? '');
export const isFlushingState = (state: State): boolean => FLUSHING_STATES.has(state ?? '');
export const isReadableState = (state: State): boolean => READABLE_STATES.has(state ?? '');
export const isSettledAnswerState = (state: State): boolean => SETTLED_ANSWER_STATES.has(state ?? '');
export const isBrokenOff = (state: State): boolean => BROKEN_OFF_STATES.has(state ?? '');

/** Without a status the work counts as running. */
export const isRunningStatus = (status: unknown): boolean =>
  !ENDED_WORK_STATUSES.has(
    String(status ?? '')
      .trim()
      .toLowerCase(),
  );
