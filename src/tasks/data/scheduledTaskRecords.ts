/** What the service answers holds more than is named here; updates send the rest back as it came. */

/** A prompt that the service runs by itself, at set times. */
export interface ScheduledTask {
  /** Also the `source` of its run records. */
  id: number | string;
  title?: string;
  prompt?: string;
  /** 1 once, 2 daily, 3 weekly, 4 monthly, 5 on workdays, 6 quarterly. */
  type?: number | string;
  /** 1 active, 2 paused, 3 deleted. */
  status?: number;
  /** JSON. When it runs; `scheduleCodec` reads and writes it. */
  executeConfig?: unknown;
  /** JSON: `selectedSkillIds` holds at most one skill. */
  additionalKwargs?: unknown;
  /** The zone of the schedule; without one it is Shanghai's. */
  timezone?: string;
  mode?: string;
  /** The scheduler's own number; only a task that has one can be run by hand. */
  xxlJobId?: number | string;
}

/** A threshold of a security. */
export interface AlertCondition {
  Condition?: number | string;
  Quantity?: number | string;
  /** 0: the threshold is a price that `ConditionExtend` names. */
  CompareType?: number;
  ConditionExtend?: string;
}

/** A prompt that the service runs when something happens to a security. */
export interface AlertTask {
  id: number | string;
  /** Of the security. */
  code?: string;
  /** "2" is a bond. */
  codeType?: number | string;
  name?: string;
  chatPrompt?: string;
  content?: string;
  prompt?: string;
  taskContent?: string;
  conditions?: AlertCondition[] | null;
  /** Kinds of news about the security. */
  subscribeIds?: (number | string)[] | null;
  updateDate?: string;
}

/** One run of a task or an alert. */
export interface TaskRecord {
  id?: number | string;
  /** The conversation that holds the answer. */
  contextId?: string;
  /** The id of the task or alert. */
  source?: number | string;
  title?: string;
  sourceTitle?: string;
  question?: string;
  prompt?: string;
  content?: string;
  summary?: string;
  answer?: string;
  createDate?: string;
  updateDate?: string;
  executeTime?: string;
  executionTime?: string;
  gmtCreate?: string;
  /** 0 until somebody has read it. */
  readFlag?: number | string;
}

/** The zone of tasks that name none. */
export const DEFAULT_TIME_ZONE = 'Asia/Shanghai';
/** The mode of tasks that name none. */
export const DEFAULT_TASK_MODE = 'financial_expert';
