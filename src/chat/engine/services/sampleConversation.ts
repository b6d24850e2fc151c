/*
 * Builds a fixed conversation of two finished questions as plain data. `node` makes a component
 * without children, `toolCall` a completed tool step on top of it, and `tree` the root that holds
 * the parts of one answer. `sharedConversation.ts` loads the result on demand and looks questions
 * up by `taskId`, so these ids must stay distinct.
 */
import type { TaskState } from '../protocol/StreamEvent';
import type { UINode, UIState } from '../protocol/UIState';

/** One question of a shared conversation. */
export interface SharedQA {
  question: string;
  taskId: string;
  contextId: string;
  uiState: UIState;
  taskState: TaskState;
}

const contextId = '019c7a10-0000-7000-8000-000000000001';

/**
 * Adds the "A2A." prefix, so `ToolCall` becomes `A2A.ToolCall`; the root made by `tree` goes
 * without it. `sort` is given by hand and must follow the order of the parts.
 */
const node = (id: string, name: string, properties: UINode['properties'], sort: number): UINode => ({
  id,
  componentName: `A2A.${name}`,
  properties,
  sort,
  children: [],
});

const tree = (id: string, ...children: UINode[]): UIState => ({
  id,
  componentName: 'Root',
  properties: {},
  sort: 0,
  children,
});

/**
 * `Date.UTC` counts months from 0, so the 1 stands for February.
 */
const startTime = Date.UTC(2026, 1, 26, 2, 30);

/**
 * The id is needed twice, on the node and in its properties. Each call seems to have taken 4000
 * ms.
 */
const toolCall = (id: string, name: string, args: object, result: string, sort: number) =>
  node(
    id,
    'ToolCall',
    {
      id,
      name,
      args,
      argsDisplay: JSON.stringify(args),
      result,
      status: 'completed',
      startTime,
      endTime: startTime + 4000,
    },
    sort,
  );

const skillText = `---
name: 财报速读
description: 读取一家公司的最新财报，用一张表和三句话说明变化
---

1. 取最近两期的营业收入、净利润和经营现金流。
2. 计算同比变化，超过 20% 的项目单独说明原因。
3. 用三句话总结，并注明数据来源。
`;

const report = `**贵州茅台最新一期财报速读**

| 项目 | 本期 | 同比 |
| --- | --- | --- |
| 营业收入 | 1,309 亿元 | +6.3% |
| 净利润 | 646 亿元 | +6.2% |
| 经营现金流 | 382 亿元 | -14.0% |

收入和利润稳步增长，增速较上年放缓。经营现金流下降，主要因为回款节奏变化。以上为示例数据。`;

/**
 * The order matters: the first question supplies the title, and the position plus 1 becomes
 * `questionIndex` in `getMockShareTasks`.
 */
const qas: SharedQA[] = [
  {
    question: '帮我创建一个技能：读取一家公司的最新财报，用一张表和三句话说明变化',
    taskId: '019c7a10-0000-7000-8000-000000000011',
    contextId,
    taskState: 'completed',
    uiState: tree(
      'create',
      toolCall('write', 'write_file', { path: '财报速读/SKILL.md' }, '已写入 1 个文件', 1),
      node(
        'files',
        'SkillFileTree',
        { fileTree: [{ name: 'SKILL.md', path: '财报速读/SKILL.md', type: 'file', content: skillText }] },
        2,
      ),
      node('text', 'Markdown', { text: '技能「财报速读」已创建，可以直接使用。', type: 'final' }, 3),
      node('feedback', 'Feedback', {}, 4),
    ),
  },
  {
    question: '{技能：财报速读}贵州茅台',
    taskId: '019c7a10-0000-7000-8000-000000000012',
    contextId,
    taskState: 'completed',
    uiState: tree(
      'run',
      toolCall(
        'search',
        'data_search_tool',
        { question: '贵州茅台最近两期财报主要数据' },
        '找到 6 项数据',
        1,
      ),
      node('text', 'Markdown', { text: report, type: 'final' }, 2),
      node('session', 'SessionFiles', { sessionFiles: [] }, 3),
      node('feedback', 'Feedback', {}, 4),
    ),
  },
];

/** Shows the preview of a shared conversation without any service. */
export const sampleConversation = { title: `${qas[0].question.slice(0, 50)}...`, qas };
