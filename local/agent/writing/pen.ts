import type { Writing } from '../AgentTask';
import type { AnswerNode } from '../AnswerNode';
import { entitiesOf } from '../names';

/** Sends a text as if it were being thought of: a few words or a dozen characters at a time. */
export function* write(node: AnswerNode, text: string): Writing {
  for (const piece of text.match(/\s*(?:[\w$.,%+&'’/-]+\s*){1,4}|[^\w]{1,10}/gu) ?? []) {
    node.write(piece);
    yield;
  }
}

export interface Step {
  /** The tool. */
  name: string;
  argsDisplay?: string;
  args?: Record<string, unknown>;
  result?: unknown;
  beats?: number;
}

/** One tool call, from its start to its result. */
export function* call(
  parent: AnswerNode,
  { name, args = {}, argsDisplay = '', result, beats = 12 }: Step,
): Writing {
  const node = parent.add('ToolCall', {
    id: `${parent.component.id}-${name}-${parent.component.children.length}`,
    name,
    args,
    argsDisplay,
    status: 'running',
    startTime: new Date().toISOString(),
  });
  yield beats;
  node.set({
    status: 'completed',
    endTime: new Date().toISOString(),
    ...(result !== undefined && { result }),
  });
  yield;
}

/** Names the securities in a finished text, line by line; charts stay as they are. */
export function nameEntities(text: AnswerNode): void {
  const whole = (text.component.properties.text as string[]).join('');
  const prose = whole.replace(/^>>>[^]*?^<<<$/gm, (chart) => chart.replace(/.+/g, '-'));
  text.set({ nerList: entitiesOf(prose) });
}

/** What stands under the last text of every ordinary answer. */
export function close(answer: AnswerNode, followUps: string[]): void {
  answer.add('Feedback');
  answer.add('RecommendQuestions', { questions: followUps });
}

export const fileResult = (...content: string[]) => ({ type: 'file', content });

/** A markdown table; the first column is text, the others are numbers. */
export function table(head: string[], rows: string[][]): string {
  const line = (cells: string[]) => `| ${cells.join(' | ')} |`;
  return [line(head), line(head.map((_, index) => (index ? '---:' : '---'))), ...rows.map(line)].join('\n');
}
