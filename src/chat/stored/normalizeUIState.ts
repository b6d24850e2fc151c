import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { isBrokenOff } from '~/chat/engine/protocol/taskStates';
import { getFirstComponentProps, type UINode, type UIState } from '~/chat/engine/protocol/UIState';
import { translate } from '~/i18n/translate';

type Entry = Record<string, unknown>;

const listOf = (value: unknown): Entry[] => (Array.isArray(value) ? value : []);

const textOf = (value: unknown): string => (Array.isArray(value) ? value.join('') : String(value ?? ''));

/** A source that the text cites with a place in it can be traced back. */
function markCitedSources(state: UIState): void {
  const text = textOf(getFirstComponentProps(state, 'A2A.Markdown').text);
  const cited = new Set([...text.matchAll(/【(\d+)\(.*?\)】/g)].map(([, number]) => number));
  const { dataList, suggestList } = getFirstComponentProps(state, 'A2A.AnswerLinks');
  [...listOf(dataList), ...listOf(suggestList)].forEach((entry, position) => {
    if (cited.has(String(position + 1))) entry.traceFlag = '1';
  });
  const { intention } = getFirstComponentProps(state, 'A2A.EntityButton');
  if (!textOf(intention).startsWith('1.')) return;
  for (const entry of [...listOf(dataList), ...listOf(suggestList)]) entry.traceFlag = '1';
}

/** In the order of trial: "a pie of the trend" is a pie. */
const CHART_TYPES: [words: RegExp, type: string][] = [
  [/行情图|行情走势图|分时图|K线图|日K图/i, '4'],
  [/饼图|饼状图|pie/i, '3'],
  [/柱形图|柱状/i, '1'],
  [/点阵图|散点图|点状图|scatter/i, '5'],
  [/绘制|画一下|画一个|曲线|圖|图|走势|chart|graph|diagram/i, '2'],
];

function nameChartType(state: UIState, question: string): void {
  const chart = state.children?.find(({ componentName }) => componentName === 'A2A.KeshChart');
  if (!chart || chart.properties?.type) return;
  const type = CHART_TYPES.find(([words]) => words.test(question))?.[1];
  if (type) chart.properties = { ...chart.properties, type };
}

const isNamed = (name: string) => (node: UINode) => node.componentName === name;

function sayThatItWasStopped(state: UIState): void {
  const text = state.children?.find(isNamed('A2A.Markdown'));
  if (!text || !state.children?.some(isNamed('A2A.ResetQuestion')) || textOf(text.properties?.text)) return;
  text.properties = { ...text.properties, text: translate('ErrorAbort') };
}

/** A research that has only asked back so far has nothing to vote on. */
function dropEarlyFooter(state: UIState, chatMode: string | undefined): void {
  const hasReport = Object.keys(getFirstComponentProps(state, 'A2A.DeepResearchReport')).length > 0;
  const { questions } = getFirstComponentProps(state, 'A2A.RecommendQuestions');
  if (hasReport || chatMode !== FLOW_TYPE_MAP.REASON || listOf(questions).length > 0) return;
  state.children = state.children?.filter((node) => !isNamed('A2A.Feedback')(node));
}

/** Adds to a stored answer what a running one is given on its way. Changes the tree itself, which nobody shows yet. */
export function normalizeUIState(
  state: UIState = {},
  question = '',
  { chatMode, taskState }: { chatMode?: string; taskState?: string } = {},
): UIState {
  markCitedSources(state);
  nameChartType(state, question);
  // Answers of tasks that were broken off say so themselves.
  if (!isBrokenOff(taskState)) sayThatItWasStopped(state);
  dropEarlyFooter(state, chatMode);
  return state;
}
