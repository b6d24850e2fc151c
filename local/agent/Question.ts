import { findSecurity, type Security } from '../market/securities';
import type { Language } from './writing/facts';
import { findNames } from './names';
import type { Message } from './protocol';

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
  files: string[];
  /** Where the page came from; links in answers begin with it. */
  origin: string;
}

const TAG = /\{\s*(技能|skill|股票)\s*[:：]\s*([^}]+?)\s*\}|\{\s*@([^{}]+?)\s*\}/gi;
/** Words that point back to what was talked about before. */
const POINTS_BACK = /[它他她]们?|这[只家个]|该股|那[^\s]{0,4}呢|\b(it|its|they|their|this|that)\b/i;

const records = (value: unknown) =>
  (Array.isArray(value) ? value.map(Object) : []) as Record<string, unknown>[];

/** `earlier` holds the questions that this one refers to, the last one at the end. */
export function readQuestion({ parts }: Message, earlier: Question[], origin: string): Question {
  const whole = parts.find(({ kind }) => kind === 'text')?.text ?? '';
  const details = parts.find(({ kind }) => kind === 'data')?.data ?? {};
  const tags = [...whole.matchAll(TAG)];
  const text = whole.replace(TAG, ' ').replace(/\s+/g, ' ').trim();
  const reply = typeof details.type === 'string' ? details.type : '';
  const before = earlier.at(-1);

  const named = [...tags.map(([, , value]) => value ?? ''), text].flatMap(findNames);
  const subjects = [...new Set(named.map(({ security }) => security))];
  if (!subjects.length && before && (reply || POINTS_BACK.test(text))) subjects.push(...before.subjects);

  // Without a word in it, as after a tag alone, the question has no language of its own.
  const isChinese = /\p{Script=Han}/u.test(text) || (!/[a-z]/i.test(text) && before?.language !== 'en');
  return {
    text,
    language: isChinese ? 'zh' : 'en',
    chatMode: String(details.chatMode ?? '0'),
    reply,
    subjects,
    skills: tags.flatMap(([, kind, value]) => (kind && kind !== '股票' ? value : [])),
    files: records(details.files ?? details.fileIds).flatMap((entry) => {
      const file = Object(entry.file ?? entry) as Record<string, unknown>;
      return String(file.name ?? file.fileName ?? '') || [];
    }),
    origin,
  };
}

/** What an example talks about when the question names nothing. */
export const subjectOf = ({ subjects }: Question): Security => subjects[0] ?? findSecurity('600519.SH')!;
