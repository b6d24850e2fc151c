/*
 * Finds out what a text is about and writes the matching piece of research. subjectOf() picks
 * securities and a language from the text; pieceOf() joins them with one of the parts, or with the
 * report, into a title, a file and a text. Size and text are functions, so they are worked out
 * only when called.
 */
import { findNames } from '../agent/names';
import { projectFile } from '../agent/files/projectFile';
import { projectPath, type FileContent } from '../agent/files/projectPath';
import {
  activityText,
  positionText,
  sectorText,
  trendText,
  valuationText,
  verdict,
} from '../agent/writing/analysis';
import { factsOf, nameOf, wording, type Facts, type Language } from '../agent/writing/facts';
import { findSecurity, type Security } from '../market/securities';

/** What a request is about, and the language in which it is answered. */
export interface Subject {
  securities: Security[];
  language: Language;
}

/**
 * Takes at most three different securities, in the order found, and one fixed security when none
 * is named, so the list is not empty. One Han character is enough for Chinese, and so is a text
 * without Latin letters: "600519" gives 'zh', "600519 trend" gives 'en'.
 */
export function subjectOf(text: string): Subject {
  const named = [...new Set(findNames(text).map(({ security }) => security))].slice(0, 3);
  return {
    securities: named.length ? named : [findSecurity('600519.SH')!],
    language: /\p{Script=Han}/u.test(text) || !/[a-z]/i.test(text) ? 'zh' : 'en',
  };
}

interface Part {
  title: [zh: string, en: string];
  file: [zh: string, en: string];
  content: FileContent;
  find: (facts: Facts, language: Language) => string;
}

/** The pieces that a request is taken apart into. */
const parts: Part[] = [
  {
    title: ['梳理走势与关键价位', 'Trace trends and key levels'],
    file: ['走势小结.docx', 'Trend summary.docx'],
    content: 'trend',
    find: (facts, language) =>
      [trendText(facts, language), positionText(facts, language)].join(wording(language)('；', '; ')),
  },
  {
    title: ['比较估值与同业', 'Compare valuations with peers'],
    file: ['估值对比.xlsx', 'Valuations.xlsx'],
    content: 'peers',
    // Where there is no valuation text, the position text stands in, so the piece still says
    // something.
    find: (facts, language) => valuationText(facts, language) ?? positionText(facts, language),
  },
  {
    title: ['核对成交与行业表现', 'Check turnover and sector'],
    file: ['行业快照.csv', 'Sector snapshot.csv'],
    content: 'peers',
    // Either text may be missing; filtering first avoids a separator with nothing beside it.
    find: (facts, language) =>
      [activityText(facts, language), sectorText(facts, language)]
        .filter(Boolean)
        .join(wording(language)('；', '; ')),
  },
];

export const partCount = parts.length;

/** What was asked for: the team's leader puts it together when the pieces are there. */
const report: Part = {
  title: ['写成报告', 'Write the report'],
  file: ['研究报告.docx', 'Research report.docx'],
  content: 'report',
  find: verdict,
};

/**
 * Version 2 of "Trend summary.docx" is "Trend summary v2.docx"; version 1 keeps the plain name.
 */
const versionName = (name: string, version: number) =>
  version > 1 ? name.replace(/(\.\w+)$/, ` v${version}$1`) : name;

/** One piece of the work: its title, what comes out, and the file with it. */
export function pieceOf(position: number | 'report', { securities, language }: Subject, version = 1) {
  const say = wording(language);
  // Positions beyond the last part start over: with three parts, position 4 is the second one.
  const part = position === 'report' ? report : parts[position % parts.length];
  const names = securities.map((security) => nameOf(security, language)).join(say('、', ', '));
  const file = versionName(say(...part.file), version);
  const path = projectPath(language, ...securities)(part.content, file);
  return {
    title: say(`${part.title[0]}：${names}`, `${part.title[1]}: ${names}`),
    file,
    path,
    // Counts bytes, not characters, of the file found under the path without its leading folder;
    // no such file counts as 0.
    size: () => Buffer.byteLength(projectFile(path.replace('project/', ''), '')?.body ?? ''),
    write: () =>
      securities
        .map(
          (security) =>
            `**${nameOf(security, language)}**${say('：', ': ')}${part.find(factsOf(security), language)}${say('。', '.')}`,
        )
        .join('\n\n'),
  };
}
