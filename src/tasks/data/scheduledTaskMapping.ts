import { isRecord, listOf, numberOf, textOf } from '~/app/base/records/read';
import { dateLib } from '~/app/base/text/dateLib';
import { translate } from '~/i18n/translate';
import { clockOf, clockToSeconds, normalizeDayNumbers } from './scheduleCodec';
import { DEFAULT_TASK_MODE, DEFAULT_TIME_ZONE, type ScheduledTask } from './scheduledTaskRecords';
import { skillNameFromPrompt } from './skillPrompt';
import { wallClock } from './wallClock';

export type Frequency = 'once' | 'daily' | 'weekly' | 'monthly';

/** What is filled in to make a task, in the simple kinds of schedule. */
export interface ScheduledTaskForm {
  name: string;
  content: string;
  frequency: Frequency;
  /** YYYY-MM-DD, for "once". */
  date: string;
  /** HH:mm */
  time: string;
  /** 1 is Monday. */
  weekDays: number[];
  monthDates: number[];
  selectedSkillId: string;
  selectedSkillName: string;
}

const STATUSES = ['active', 'paused', 'deleted'] as const;

/** A task as lists show it. Only `raw` knows the schedule of every kind. */
export interface ScheduledTaskView extends ScheduledTaskForm {
  id: number | string;
  status: (typeof STATUSES)[number];
  raw: ScheduledTask;
}

export interface ScheduledTaskBody extends Omit<ScheduledTask, 'id'> {
  taskId?: number | string;
}

const FREQUENCIES: readonly Frequency[] = ['once', 'daily', 'weekly', 'monthly'];
const TITLE_LENGTH = 12;

/** Fields that hold JSON; what can't be read holds nothing. */
export function parseJsonField(value: unknown): Record<string, unknown> {
  try {
    const parsed: unknown = typeof value === 'string' ? JSON.parse(value) : value;
    return isRecord(parsed) ? parsed : {};
  } catch {
    return {};
  }
}

export const emptyScheduledTaskForm = (form: Partial<ScheduledTaskForm> = {}): ScheduledTaskForm => ({
  name: '',
  content: '',
  frequency: 'daily',
  date: '',
  time: '09:00',
  weekDays: [1],
  monthDates: [1],
  selectedSkillId: '',
  selectedSkillName: '',
  ...form,
});

function dateIn(timeZone: string, epochSeconds: number): string {
  try {
    return wallClock(epochSeconds * 1000, timeZone).slice(0, 10);
  } catch {
    // A zone that this device doesn't know.
    return '';
  }
}

export function toScheduledTaskForm(task: ScheduledTask): ScheduledTaskView {
  const config = parseJsonField(task.executeConfig);
  const [skillId] = listOf(parseJsonField(task.additionalKwargs).selectedSkillIds);
  const seconds = Number(config.second);
  const instant = numberOf(config.time) ?? 0;
  const [weekDays, monthDates] = [
    normalizeDayNumbers(config.days, 1, 7),
    normalizeDayNumbers(config.dates, 1, 31),
  ];
  const content = textOf(task.prompt);
  return {
    id: task.id,
    name: textOf(task.title) || translate('ScheduledTaskDefaultName'),
    content,
    frequency: FREQUENCIES[Number(task.type) - 1] ?? 'daily',
    date: task.type === 1 && instant > 0 ? dateIn(task.timezone || DEFAULT_TIME_ZONE, instant) : '',
    time: seconds >= 0 ? clockOf(seconds) : '09:00',
    weekDays: weekDays.length ? weekDays : [1],
    monthDates: monthDates.length ? monthDates : [1],
    selectedSkillId: textOf(skillId),
    selectedSkillName: skillNameFromPrompt(content),
    status: STATUSES[Number(task.status) - 1] ?? 'active',
    raw: task,
  };
}

/** Every change sends the whole task back. */
export function toTaskUpdate(task: ScheduledTask) {
  const { id, title, prompt, type, executeConfig, status, additionalKwargs, timezone, mode } = task;
  return {
    taskId: id,
    title,
    prompt,
    type,
    executeConfig,
    status,
    additionalKwargs,
    timezone: timezone || DEFAULT_TIME_ZONE,
    mode: mode || DEFAULT_TASK_MODE,
  };
}

/** The beginning of the content, never half of a character that takes two places. */
function titleFrom(content: string): string {
  if (content.length <= TITLE_LENGTH) return content;
  return `${content.slice(0, TITLE_LENGTH).replace(/[\uD800-\uDBFF]$/, '')}...`;
}

/** What a write carries. The date and time of a single run are those of this device's clock. */
export function toScheduledTaskBody(
  form: ScheduledTaskForm,
  existing?: ScheduledTaskView | null,
  options: { status?: number; timezone?: string } = {},
): ScheduledTaskBody {
  const { frequency, date, time, weekDays, monthDates, selectedSkillId } = form;
  const config = {
    second: clockToSeconds(time),
    ...(frequency === 'once' && { time: dateLib(`${date} ${time}`, 'YYYY-MM-DD HH:mm').unix() }),
    ...(frequency === 'weekly' && { days: normalizeDayNumbers(weekDays, 1, 7) }),
    ...(frequency === 'monthly' && { dates: normalizeDayNumbers(monthDates, 1, 31) }),
  };
  return {
    title: form.name || titleFrom(form.content) || translate('ScheduledTaskDefaultName'),
    prompt: form.content,
    type: FREQUENCIES.indexOf(frequency) + 1,
    status: options.status ?? (existing ? STATUSES.indexOf(existing.status) + 1 : 1),
    executeConfig: JSON.stringify(config),
    timezone: options.timezone || DEFAULT_TIME_ZONE,
    additionalKwargs: JSON.stringify({ selectedSkillIds: selectedSkillId ? [selectedSkillId] : [] }),
    ...(existing && { mode: existing.raw.mode || DEFAULT_TASK_MODE, taskId: existing.id }),
  };
}
