import { isRecord, listOf, recordOf } from '~/app/base/records/read';
import type { AnchorValue } from './virtualAgentApi';

/** A field of the form in which an anchor is made, as the agent's kind describes it. */
export interface AnchorParam extends Partial<Omit<AnchorValue, 'key'>> {
  key: string;
  /** A text, or one for each language. */
  description?: unknown;
}

const INDEX_ENHANCEMENT = 501;

/** An index is known by its code and its name, which are picked in one go. */
const indexParams: AnchorParam[] = [
  { key: 'index_input', keyFlag: true, nameFlag: false },
  { key: 'name', keyFlag: false, nameFlag: true },
];

const pageTitles: Partial<Record<string, [zh: string, en: string]>> = {
  501: ['指数增强', 'Index Enhancement'],
  503: ['投顾助手', 'Investment Advisor'],
};

const defaults = {
  heroTitle: ['指数增强Agent', 'Index Enhancement Agent'],
  heroDescription: [
    '深入分析各类指数的编制方法、成分股构成、历史表现与增强策略，帮你做出增强指数',
    'In-depth analysis of index construction methods, component stock composition, historical performance, and enhancement strategies to help you create enhanced indices.',
  ],
  introTitle: ['选择一个指数开始', 'Select an Index to Start'],
  introText: [
    '选择一个指数作为研究对象，我会围绕它持续积累知识和洞察，每次对话都在上次的基础上持续。',
    'Select an index as your research object, and I will continuously accumulate knowledge and insights around it, with each conversation building on the previous one.',
  ],
  emptyLine1: ['选择你的第一个指数', 'Select your first index'],
  emptyLine2: ['点击下方按钮开始跟踪对话', 'Click the button below to start tracking the conversation'],
  buttonText: ['选择一个指数开始对话', 'Select an Index to Start Conversation'],
  cardPreview: ['点击开始对话', 'Tap to start conversation'],
  modalTitle: ['添加指数', 'Add Index'],
} as const;

/** Of a text, or of one for each language; undefined when there is none. An empty text is one. */
export function localized(value: unknown, isEnglish: boolean): string | undefined {
  const text = isRecord(value) ? (isEnglish ? (value.en ?? value.zh) : (value.zh ?? value.en)) : value;
  return text === undefined || text === null ? undefined : String(text);
}

/** A list, or its JSON text. */
export function readParams(value: unknown): AnchorParam[] {
  try {
    const list = listOf(typeof value === 'string' ? JSON.parse(value) : value);
    return list.filter((param): param is AnchorParam => isRecord(param) && typeof param.key === 'string');
  } catch {
    return [];
  }
}

/** What the page of an agent shows: as its configuration says, else as it is for indices. */
export function agentPageTexts(info: Record<string, unknown>, isEnglish: boolean) {
  const config = recordOf(info.config ?? info);
  const anchor = recordOf(config.anchor);
  const businessCode = (config.business_code ?? info.businessCode ?? INDEX_ENHANCEMENT) as number | string;
  const text = (name: keyof typeof defaults, ...sources: unknown[]) => {
    const found = sources.map((source) => localized(source, isEnglish)).find((one) => one !== undefined);
    return found ?? defaults[name][isEnglish ? 1 : 0];
  };
  const isIndex = String(businessCode) === String(INDEX_ENHANCEMENT);
  return {
    businessCode,
    pageTitle: pageTitles[String(businessCode)]?.[isEnglish ? 1 : 0] ?? 'ZoltAI',
    heroImage: localized(config.heroImage ?? anchor.heroImage, isEnglish),
    heroTitle: text('heroTitle', config.name, info.name, anchor.title),
    heroDescription: text('heroDescription', anchor.description),
    introTitle: text('introTitle', anchor.title, anchor.tipTitle, anchor.pageTitle),
    introText: text('introText', anchor.example),
    emptyLine1: text('emptyLine1', config.guide),
    emptyLine2: text('emptyLine2'),
    buttonText: text('buttonText', config.buttonText),
    cardPreview: text('cardPreview', anchor.cardPreview),
    modalTitle: text('modalTitle', anchor.modalTitle, anchor.pageTitle),
    params: anchor.params === undefined && isIndex ? indexParams : readParams(anchor.params),
  };
}
