import { questionWords } from './questionWords';

/** With what follows, if that could run into the name. */
const SECURITY = /\{\s*股票\s*[:：]([^|{}]+)(?:\|[^{}]*)?\}(?=([\w{])?)/g;
const SKILL = /\{\s*(?:技能|skill)\s*[:：][^{}]+\}/gi;

/** A question for a list or a notice: securities by their names, without the skills that it was asked with. */
export const questionTitle = (question: string): string =>
  questionWords(question)
    .replace(SKILL, '')
    .replace(
      SECURITY,
      (_tag, name: string, next?: string) => name.trim() + (next && /\w\s*$/.test(name) ? ' ' : ''),
    )
    .trim();
