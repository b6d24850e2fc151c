import type { Writing } from '../AgentTask';
import type { AnswerNode } from '../AnswerNode';
import { findNames } from '../names';
import type { AttachedFile, Question } from '../Question';
import { comparison } from '../writing/analysis';
import { wording } from '../writing/facts';
import { call, close, nameEntities, table, write } from '../writing/pen';

/** Passages that a reader can take in at once. */
const PASSAGES = 5;
const LONGEST = 160;

/** What nobody here does with a file. */
const CHANGE =
  /改|换|翻译|重写|润色|同款|生成|制作|做成|\b(change|replace|translate|rewrite|remake|convert|create|make|turn)\b/i;

const pairs = (text: string) => {
  const plain = text.toLowerCase().replace(/[^\p{L}\p{N}]+/gu, '');
  return new Set(Array.from({ length: Math.max(0, plain.length - 1) }, (_, at) => plain.slice(at, at + 2)));
};

/** Those that share most with the question, in the order of the text; without any, its beginning. */
function findPassages(text: string, question: string): string[] {
  const passages = text
    .split(/(?<=[。！？!?])|(?<=\.)\s+|\n+/)
    .map((passage) => passage.replace(/\s+/g, ' ').trim())
    .filter((passage) => passage.length > 5);
  const asked = pairs(question);
  const scored = passages.map((passage, place) => ({
    passage,
    place,
    score: [...pairs(passage)].filter((pair) => asked.has(pair)).length,
  }));
  const best = scored.filter(({ score }) => score > 1).sort((a, b) => b.score - a.score);
  return (best.length ? best : scored)
    .slice(0, PASSAGES)
    .sort((a, b) => a.place - b.place)
    .map(({ passage }) => (passage.length > LONGEST ? `${passage.slice(0, LONGEST)}…` : passage));
}

function describe({ name, text }: AttachedFile, { text: asked, language }: Question): string {
  const say = wording(language);
  if (!text?.trim())
    return say(
      `**${name}** 里没有我能读的文字。图片、录音和扫描件我还读不了。`,
      `There is no text in **${name}** that I can read. Pictures, recordings and scans are beyond me.`,
    );
  const length = text.replace(/\s/g, '').length.toLocaleString('en-US');
  return [
    say(
      `**${name}** 有 ${length} 个字。和你的问题最相关的原文：`,
      `**${name}** holds ${length} characters. Closest to your question, in its own words:`,
    ),
    findPassages(text, asked)
      .map((passage) => `> ${passage}`)
      .join('\n>\n'),
  ].join('\n\n');
}

/** What stands in the files that came along, and how the companies in them are doing. */
export function* fileAnswer(question: Question, answer: AnswerNode): Writing {
  const { files, language } = question;
  const say = wording(language);
  yield* call(answer, {
    name: 'doc_parse',
    argsDisplay: files.map(({ name }) => name).join(say('、', ', ')),
  });
  while (files.some(({ text }) => text === undefined)) yield 4;

  const named = files.flatMap(({ text }) => findNames(text?.slice(0, 20_000) ?? ''));
  const companies = [...new Set(named.map(({ security }) => security))].slice(0, 6);
  const { head, rows } = comparison(companies, language);
  const text = answer.add('Markdown', { text: [], type: 'final' });
  yield* write(
    text,
    [
      ...(CHANGE.test(question.text)
        ? [
            say(
              '我在这里只能读文件，不能改写它，也不能做出新的一份，所以文件还是原样。',
              'I can only read files here, not change them or make new ones of them, so this one is as it was.',
            ),
          ]
        : []),
      ...files.map((file) => describe(file, question)),
      ...(companies.length
        ? [`#### ${say('文中的公司眼下怎么样', 'The companies in it, right now')}`, table(head, rows)]
        : []),
    ].join('\n\n'),
  );
  nameEntities(text);
  close(
    answer,
    companies.slice(0, 2).map(({ name, nameEn }) => say(`${name}现在怎么样？`, `How is ${nameEn} doing?`)),
  );
}
