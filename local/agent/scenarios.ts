import type { Writing } from './AgentTask';
import type { AnswerNode } from './AnswerNode';
import type { Question } from './Question';
import { agentAnswer } from './answers/agentAnswer';
import { backTestAnswer } from './answers/backTest';
import { clarifyAnswer } from './answers/clarifyAnswer';
import {
  chartsGallery,
  componentsGallery,
  filesGallery,
  samplesGallery,
  longAnswer,
  sourcesGallery,
  textGallery,
} from './answers/galleries';
import { plainAnswer } from './answers/marketAnswer';
import { advisorAnswer, factCheckAnswer, homeAnswer, thinkingAnswer } from './answers/modeAnswers';
import { orderAnswer } from './answers/orderAnswer';
import { planAnswer, researchAnswer } from './answers/researchAnswer';
import { createSkillAnswer, editSkillAnswer, recommendSkillsAnswer } from './answers/skillAnswers';
import { connectorAnswer } from './answers/connectorAnswer';
import { fileAnswer } from './answers/fileAnswer';
import { LIMIT_WORDS, limitAnswer } from './answers/limitAnswer';
import { MEMORY_WORDS, memoryAnswer } from './answers/memoryAnswer';
import { PERSONAL_WORDS, personalAnswer } from './answers/own/personalAnswer';
import { failedAnswer, teamAnswer } from './answers/teamAnswer';
import { toolsGallery } from './answers/toolsGallery';
import { goesOnWithOrder, ORDER_WORDS } from '../tasks/readOrder';

interface Scenario {
  write: (question: Question, answer: AnswerNode) => Writing;
  /** What in a question brings it about; the others answer to their chat mode or to the controls. */
  words?: RegExp;
  shows: string;
}

export const scenarios = {
  plain: {
    write: plainAnswer,
    shows: 'a quote, a comparison, an industry or the market, with sources and a chart',
  },
  personal: {
    write: personalAnswer,
    words: PERSONAL_WORDS,
    shows: 'one’s own portfolio, watchlist, tasks, alerts, meetings, clients and points',
  },
  limit: { write: limitAnswer, words: LIMIT_WORDS, shows: 'what can’t be done in a chat' },
  thinking: { write: thinkingAnswer, shows: 'the same after its thoughts (chat mode 1)' },
  plan: {
    write: planAnswer,
    words: /研究计划|research plan/i,
    shows: 'a research plan that waits for approval (chat mode 2)',
  },
  research: {
    write: researchAnswer,
    words: /深度报告|in-depth report/i,
    shows: 'research tasks, agents at work and a report (the approved plan)',
  },
  factcheck: { write: factCheckAnswer, shows: 'statements and verdicts (chat mode 3)' },
  home: { write: homeAnswer, shows: 'thoughts folded within the text (chat mode 4)' },
  agent: { write: agentAnswer, shows: 'a plan ticked off, tools, files (chat mode 12)' },
  advisor: { write: advisorAnswer, shows: 'an advisor’s own words (business 4438)' },
  team: { write: teamAnswer, words: /团队|\bteam\b/i, shows: 'three agents side by side' },
  failure: { write: failedAnswer, words: /团队失败|failing team/i, shows: 'a team whose task fails' },
  clarify: { write: clarifyAnswer, words: /先问我|ask me first/i, shows: 'questions back to the user' },
  skills: { write: recommendSkillsAnswer, words: /推荐技能|recommend .*skills?/i, shows: 'skills to try' },
  skill: {
    write: createSkillAnswer,
    words: /创建技能|create .*skill/i,
    shows: 'a skill being written (also whatever the first question is after “创建技能” was tapped)',
  },
  editedSkill: {
    write: editSkillAnswer,
    words: /修改「.*」技能|edit the ".*" skill/i,
    shows: 'one’s own skill that comes along, changed as asked',
  },
  backtest: { write: backTestAnswer, words: /回测|back-?test/i, shows: 'a strategy and its report' },
  files: { write: filesGallery, words: /导出文件|export .*files?/i, shows: 'files and their viewers' },
  samples: { write: samplesGallery, words: /样例文件|sample files/i, shows: 'a difficult file of each kind' },
  sources: {
    write: sourcesGallery,
    words: /引用示例|source gallery/i,
    shows: 'two documents, a table, citations',
  },
  tools: { write: toolsGallery, words: /工具示例|tool gallery/i, shows: 'every kind of tool result' },
  charts: { write: chartsGallery, words: /图表示例|chart gallery/i, shows: 'every kind of chart' },
  text: {
    write: textGallery,
    words: /排版示例|text gallery/i,
    shows: 'headings, lists, code, formulas, diagrams',
  },
  components: {
    write: componentsGallery,
    words: /组件示例|component gallery/i,
    shows: 'every component that the others leave out',
  },
  order: {
    write: orderAnswer,
    words: ORDER_WORDS,
    shows: 'an alert or a scheduled task being made, or questions for what is missing',
  },
  memory: {
    write: memoryAnswer,
    words: MEMORY_WORDS,
    shows: 'something being remembered (a question that begins 记住)',
  },
  connector: { write: connectorAnswer, shows: 'what a connector of the user’s holds ({连接器：…} in front)' },
  attachment: { write: fileAnswer, shows: 'what stands in the files that came along' },
  long: { write: longAnswer, words: /长文示例|long answer/i, shows: 'a text of 60 KB' },
} satisfies Record<string, Scenario>;

export type ScenarioName = keyof typeof scenarios;

export const isScenario = (name: unknown): name is ScenarioName => Object.hasOwn(scenarios, String(name));

const modes: Record<string, ScenarioName> = {
  1: 'thinking',
  2: 'plan',
  3: 'factcheck',
  4: 'home',
  12: 'agent',
};

/** `isPersonal`: asked of an advisor's assistant. */
export function scenarioFor(
  { text, talk, chatMode, reply, files, connectors, subjects, isSkillGoal }: Question,
  isPersonal: boolean,
): ScenarioName {
  if (isSkillGoal) return 'skill';
  if (reply === 'approve_plan') return 'research';
  if (reply === 'resume' && ORDER_WORDS.test(talk) && goesOnWithOrder(talk, text)) return 'order';
  if (connectors.length) return 'connector';
  // The more particular words stand further down.
  const [called] = Object.entries<Scenario>(scenarios)
    .filter(([, { words }]) => words?.test(text))
    // The advisor reads along, and has only his own words.
    .filter(([name]) => !isPersonal || (name !== 'personal' && name !== 'limit'))
    .slice(-1);
  if (called && reply !== 'resume') return called[0] as ScenarioName;
  if (isPersonal) return 'advisor';
  if (files.length) return 'attachment';
  // There is nothing to work out about the market as a whole.
  if (chatMode === '12' && !subjects.length) return 'plain';
  return reply === 'resume' ? 'plain' : (modes[chatMode] ?? 'plain');
}
