import type { AnswerEvents } from '~/chat/engine/item/useAnswerEvents';
import type { AnswerRendererProps } from '~/chat/render/tree/AnswerRenderer';

/** One call of a tool, as the agent reports it. Members appear as the call goes on. */
export interface ToolCallProps extends AnswerRendererProps, Partial<AnswerEvents['A2A.ToolCall']> {
  /** Of the tool. */
  name?: string;
  args?: Record<string, unknown>;
  /** The arguments in one line, as the agent words them. */
  argsDisplay?: string;
  result?: unknown;
  status?: string;
  /** ISO date and time. */
  endTime?: string;
  /** Of the tools that write skills. */
  skillMeta?: SkillMeta;
}

export interface SkillMeta {
  name_cn?: string;
  name_en?: string;
  description?: string;
}
