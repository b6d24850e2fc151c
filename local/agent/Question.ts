import { findSecurity, type Security } from '../market/securities';
import type { Language } from './writing/facts';
import { findNames } from './names';
import type { Message } from './protocol';

/** A file that came along with a question. */
export interface AttachedFile {
  name: string;
  fileId: string;
  /** Undefined until it has been read; "" for what has no text. */
  text?: string;
}

export interface Question {
  /** Without tags, as a person would say it. */
  text: string;
  language: Language;
  /** 0 quick, 1 thinking, 2 deep research, 3 fact check, 4 the home page's, 12 agent. */
  chatMode: string;
  /** "resume" answers clarifying questions, "approve_plan" starts a research plan. */
  reply: string;
  /** The securities that it is about, in the order of their mention. */
  subjects: Security[];
  skills: string[];
  /** The user's sources outside that it is to be answered from. */
  connectors: string[];
  /** The ids of those that were chosen, which the text may not name. */
  skillIds: string[];
  /** What a skill is to do that is still to be made. */
  isSkillGoal: boolean;
  files: AttachedFile[];
  /** Where the page came from; links in answers begin with it. */
  origin: string;
  /** The text behind those that it goes on with, where the agent had asked back. */
  talk: string;
  /** Who asked; "" when nobody did, as in a scheduled run. */
  userId: string;
}

const TAG = /\{\s*(技能|skill|股票|连接器)\s*[:：]\s*([^}]+?)\s*\}|\{\s*@([^{}]+?)\s*\}/gi;
/** What a screen hands over in front of a question: it says what the question is about, not how it is asked. */
const MATERIAL = /<(current-stock|trellin-asset-references|related-references)>[^]*?<\/\1>/g;
/** Of a meeting, with its title: it is read like a file that came along. */
const MEETING = /^<related-references>\s*会议资料:[^]*?^标题: (.*)$/m;
/** What one's own calendar holds: the companies in its titles aren't what the question is about. */
const SCHEDULE = /^<related-references>\s*用户自己的会议安排/;
/** Questions that stand on their own though they name no security. */
const STANDS_ALONE =
  /大盘|市场|股市|指数|板块|行业|天气|你好|您好|你是|你能|\b(markets?|stocks|indices|sectors?|industr(y|ies)|weather|hi|hello|hey|you)\b/i;
/** Those that go on with the last subject point at it, or ask what one asks of a security. */
const GOES_ON =
  /它|他|这|那|该|其|前者|后者|两者|哪|呢|为什么|继续|展开|详细|更多|总结|比较|价|估值|贵|便宜|市盈|涨|跌|买|卖|持有|仓|风险|波动|业绩|财报|营收|利润|盈利|增长|分红|派息|新闻|公告|走势|趋势|目标|怎么样|怎么看|\b(it|its|they|them|their|this|that|these|those|one|both|why|more|continue|go on|explain|details?|summar\w+|compare|price|valuation|expensive|cheap|p\/e|rise|fall|up|down|buy|sell|hold|risks?|earnings|results|revenue|profit|dividend|news|trend|target|outlook|and)\b/i;

const records = (value: unknown) =>
  (Array.isArray(value) ? value.map(Object) : []) as Record<string, unknown>[];

/** Skills that are modes of their own, whatever mode they were chosen in. */
const modeSkills: Record<string, string> = { zolt_deep_reasoning: '1', zolt_deep_research: '2' };

/** What "message/stream" brings. */
export interface QuestionParams {
  message: Message;
  metadata?: { activatedSkills?: string[] };
}

/** `earlier` holds the questions that this one refers to, the last one at the end. */
export function readQuestion(
  { message: { parts }, metadata }: QuestionParams,
  earlier: Question[],
  origin: string,
  userId = '',
): Question {
  const [mode] = (metadata?.activatedSkills ?? []).flatMap((skill) => modeSkills[skill] ?? []);
  const sent = parts.find(({ kind }) => kind === 'text')?.text ?? '';
  const material = sent.match(MATERIAL) ?? [];
  const whole = sent.replace(MATERIAL, '');
  const details = parts.find(({ kind }) => kind === 'data')?.data ?? {};
  const tags = [...whole.matchAll(TAG)];
  const text = whole.replace(TAG, ' ').replace(/\s+/g, ' ').trim();
  const reply = typeof details.type === 'string' ? details.type : '';
  const before = earlier.at(-1);

  const named = [...tags.map(([, , value]) => value ?? ''), text].flatMap(findNames);
  // What the conversation is tied to.
  const anchor = Object.values(Object(details.orvexAnchor) as object).map(String);
  const about =
    named.length > 0
      ? named
      : [...material.filter((block) => !SCHEDULE.test(block)), ...anchor].flatMap(findNames);
  const subjects = [...new Set(about.map(({ security }) => security))];
  if (!subjects.length && before && (reply || (GOES_ON.test(text) && !STANDS_ALONE.test(text))))
    subjects.push(...before.subjects);

  // Without a word in it, as after a tag alone, the question has no language of its own.
  const isChinese = /\p{Script=Han}/u.test(text) || (!/[a-z]/i.test(text) && before?.language !== 'en');
  return {
    text,
    language: isChinese ? 'zh' : 'en',
    chatMode: mode ?? String(details.chatMode ?? '0'),
    reply,
    subjects,
    skills: tags.flatMap(([, kind, value]) => (/^(技能|skill)$/i.test(kind) ? value : [])),
    connectors: tags.flatMap(([, kind, value]) => (kind === '连接器' ? value : [])),
    skillIds: metadata?.activatedSkills ?? [],
    isSkillGoal: details.sessionMode === 'CREATE_SKILL' && !before,
    files: [
      ...material.flatMap((block) => {
        const name =
          MEETING.exec(block)?.[1] ?? (!named.length && SCHEDULE.test(block) ? '会议安排' : undefined);
        return name ? { name, fileId: '', text: block.replace(/<[^>]*>|^(\w*id|状态): .*$/gim, '') } : [];
      }),
      ...records(details.files ?? details.fileIds).flatMap((entry) => {
        const file = Object(entry.file ?? entry) as Record<string, unknown>;
        const name = String(file.name ?? file.fileName ?? '');
        return name ? { name, fileId: String(file.fileId ?? '') } : [];
      }),
    ],
    origin,
    talk: reply === 'resume' && before ? `${before.talk} ${text}` : text,
    userId,
  };
}

/** Says so where the question names no security and the answer takes one. */
export function assumption(question: Question): string[] {
  if (question.subjects.length) return [];
  const { name, nameEn } = subjectOf(question);
  return [
    question.language === 'zh'
      ? `你没有说是哪家公司，我以**${name}**为例；告诉我名字，我就换成它。`
      : `You named no company, so I take **${nameEn}**; name another and I’ll look at that one.`,
  ];
}

/** What an example talks about when the question names nothing. */
export const subjectOf = ({ subjects }: Question): Security => subjects[0] ?? findSecurity('600519.SH')!;
