/*
 * Turns an expert's loosely filled service record into a complete one for display, and that into
 * the descriptor of the agent to chat with. The record is read in one language, with gaps filled
 * by empty values, and the original is kept beside it. The later steps accept partial experts, so
 * they bring their own defaults for the name and the greeting.
 */
import { isRecord, listOf, recordsOf, textOf } from '~/app/base/records/read';
import type { AgentDescriptor, ExpertMeta } from '~/chat/engine/protocol/AgentDescriptor';
import { a2aEndpoint, pelmoQAconfig } from '~/chat/engine/protocol/builtInAgent';

/** Most members may be missing: the service's editors fill them in one by one. */
interface ExpertDisplay {
  name?: string;
  nickName?: string;
  identity?: string;
  icon?: string;
  developer?: string;
  description?: string;
  capability?: string;
  usageCount?: number;
  expertise?: unknown[];
  scenarios?: unknown[];
  link?: { question?: unknown; shareLink?: unknown }[];
  /** The seat that the expert was voted into. */
  voteId?: string;
}

/** An expert as the service keeps it. */
export interface ExpertConfig {
  agentId?: string;
  /** The canonical name, by which conversations know their expert. */
  name?: string;
  developer?: string;
  usageCount?: number;
  hasFeedback?: boolean;
  displayFields?: { zh_CN?: ExpertDisplay; en_US?: ExpertDisplay };
}

export interface SampleQuestion {
  question: string;
  shareLink: string;
}

export interface Expert {
  id: string;
  agentId: string;
  canonicalName: string;
  status: 'available';
  name: string;
  alias: string;
  identity: string;
  icon: string;
  description: string;
  capability: string;
  developer: string;
  domains: string[];
  scenarios: string[];
  usageCount: number;
  usageCountText: string;
  hasFeedback: boolean;
  sampleQuestions: SampleQuestion[];
  raw: ExpertConfig;
}

const isEnglish = (locale: string) => locale === 'en-US';
const textsOf = (list: unknown[] | undefined) =>
  listOf(list).filter((item): item is string => typeof item === 'string');
/**
 * Rounds down and never goes below 0; what isn't a finite number counts as 0. So 12345.6 gives
 * 12345, and -5 gives 0.
 */
const wholeNumber = (value: unknown) => {
  const number = Math.floor(Number(value));
  return Number.isFinite(number) ? Math.max(0, number) : 0;
};

/**
 * The unit is chosen before rounding: 9999 in English is 9.999 thousand and reads "10.0k uses",
 * while in Chinese it is still written out.
 */
function usageCountText(count: number, locale: string): string {
  if (isEnglish(locale)) return `${count >= 1000 ? `${(count / 1000).toFixed(1)}k` : count} uses`;
  return `${count >= 10_000 ? `${(count / 10_000).toFixed(1)}万` : count}次使用`;
}

/** The expert in one language, or in the other where that one is missing. */
export function toExpert(config: ExpertConfig = {}, locale = 'zh-CN'): Expert {
  const { zh_CN: chinese, en_US: english } = config.displayFields ?? {};
  // One language is taken as a whole, not member by member. If an English record exists without a
  // name, the name comes from the config and not from the Chinese record.
  const display = (isEnglish(locale) ? (english ?? chinese) : (chinese ?? english)) ?? {};
  // The count outside the display fields wins even when it is 0; only a missing one gives way to
  // the display's.
  const usageCount = wholeNumber(config.usageCount ?? display.usageCount);
  return {
    id: config.agentId || config.name || '',
    agentId: config.agentId ?? '',
    canonicalName: config.name ?? '',
    status: 'available',
    name: display.name || config.name || '',
    alias: display.nickName ?? '',
    identity: display.identity ?? '',
    icon: display.icon ?? '',
    description: display.description ?? '',
    capability: display.capability ?? '',
    developer: display.developer || config.developer || '',
    domains: textsOf(display.expertise),
    scenarios: textsOf(display.scenarios),
    usageCount,
    usageCountText: usageCountText(usageCount, locale),
    hasFeedback: config.hasFeedback === true,
    sampleQuestions: recordsOf(display.link)
      .map(({ question, shareLink }) => ({ question: textOf(question), shareLink: textOf(shareLink) }))
      .filter(({ question }) => question),
    raw: config,
  };
}

/** The experts' services know no other sign of success. */
export const isExpertResponseOk = (reply: unknown): boolean =>
  isRecord(reply) && reply.code === 0 && reply.success !== false && !reply.error;

/** How an expert greets the user. */
export function expertIntroText(expert: Partial<Expert>, locale: string): string {
  const english = isEnglish(locale);
  const name = expert.name || expert.alias || (english ? 'Expert' : '金融专家');
  const questions = (expert.sampleQuestions ?? []).slice(0, 3).map(({ question }) => `- ${question}`);
  const lines = english
    ? {
        greeting: `You are now chatting with ${name}.`,
        ask: 'Try asking:',
        start: 'Try asking a market, portfolio, or stock question to start.',
      }
    : {
        greeting: `你正在与${name}对话。`,
        ask: '你可以这样开始：',
        start: '你可以直接输入市场、组合或个股相关问题开始交流。',
      };
  // Only the first three sample questions are offered; without any, a general hint takes their
  // place.
  const end = questions.length > 0 ? [lines.ask, ...questions].join('\n') : lines.start;
  return [lines.greeting, expert.description || expert.capability || '', end].join('\n\n').trim();
}

/** The agent of a conversation with an expert. */
export function toExpertAgentConfig(expert: Partial<Expert> = {}, locale = 'zh-CN'): AgentDescriptor {
  // Kept apart from the name with its default, because the config below needs a default in each
  // language, whatever the locale.
  const ownName = expert.name || expert.alias;
  const name = ownName || (isEnglish(locale) ? 'Expert' : '金融专家');
  // The name may stay empty here, but the canonical name falls back to the raw record's and at
  // last to the displayed one, default word included. The sample questions lose their links.
  const expertMeta: ExpertMeta = {
    agentId: expert.agentId ?? '',
    name: expert.name ?? '',
    canonicalName: expert.canonicalName || expert.raw?.name || name,
    alias: expert.alias ?? '',
    identity: expert.identity ?? '',
    icon: expert.icon ?? '',
    description: expert.description ?? '',
    capability: expert.capability ?? '',
    sampleQuestions: (expert.sampleQuestions ?? []).map(({ question }) => question),
    domains: expert.domains ?? [],
    scenarios: expert.scenarios ?? [],
  };
  // The built-in agent supplies whatever isn't set here. Its config is spread separately, since a
  // plain override would drop the config's other members.
  return {
    ...pelmoQAconfig,
    name,
    expertMeta,
    config: {
      ...pelmoQAconfig.config,
      url: a2aEndpoint,
      name: { zh: ownName || '金融专家', en: ownName || 'Expert' },
      introduction: {
        text: { zh: expertIntroText(expert, 'zh-CN'), en: expertIntroText(expert, 'en-US') },
      },
    },
  };
}
