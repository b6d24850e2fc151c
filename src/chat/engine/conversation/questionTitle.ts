import { questionWords } from './questionWords';

const SECURITY = /\{\s*股票\s*[:：]([^|{}]+)(?:\|[^{}]*)?\}/g;
const SKILL = /\{\s*(?:技能|skill)\s*[:：][^{}]+\}/gi;

/** A question for a list or a notice: securities by their names, without the skills that it was asked with. */
export const questionTitle = (question: string): string =>
  questionWords(question)
    .replace(SECURITY, (_tag, name: string) => name.trim())
    .replace(SKILL, '')
    .trim();
