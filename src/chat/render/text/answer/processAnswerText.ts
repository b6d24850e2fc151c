import {
  CITATION_PATTERN,
  CITED_NUMBER_PATTERN,
  ECHARTS_BLOCK_PATTERN,
} from '~/app/base/conversation/answerPatterns';
import { encodeNerLink } from '~/app/base/links/nerLink';
import { entitiesOf, type NerEntity, type NerList } from '../entities/NerEntity';
import { isTableLink, type AnswerLink } from '../sources/AnswerLink';
import { citationAddress, type CitedPassage } from '../sources/citationAddress';
import { citedSourceIndexes, type AnswerSources } from '../sources/citationSources';
import type { ZoltCite } from '../tracing/citationApi';
import { insertCitations } from './insertCitations';

/** Only so many citations of one place are shown. */
const MAX_CITATIONS = 2;

export interface ProcessedAnswerText {
  text: string;
  /** Whether the text is final: then its charts and diagrams are drawn. */
  done: boolean;
}

interface AnswerText {
  text: string;
  links: AnswerLink[];
  sources: AnswerSources;
  citeList?: ZoltCite[];
  nerList?: NerList;
}

/** What may not be changed within a line: code, links, formulas, tags, addresses and markers. */
const FIXED_PARTS =
  /`[^`]*`|!?\[[^\]]*\]\([^)]*\)|\$\$[^$]+\$\$|^\$[^$]+\$(?!\d)|\$\s[^$]+\s\$(?!\s?\d)|<[^>]*>|https?:\/\/\S+|【[^】]*】/g;

function withEntityLinks(line: string, entities: NerEntity[]): string {
  const fixed = [...line.matchAll(FIXED_PARTS)].map(({ 0: part, index }) => [index, index + part.length]);
  let marked = '';
  let end = 0;
  for (const { entity, startIndex, ...target } of entities.sort((a, b) => a.startIndex - b.startIndex)) {
    const after = startIndex + entity.length;
    if (startIndex < end || fixed.some(([from, to]) => startIndex < to && after > from)) continue;
    marked += `${line.slice(end, startIndex)}[${entity}](${encodeNerLink(target)})`;
    end = after;
  }
  return marked + line.slice(end);
}

/** "3(12,40)" is one passage of source 3, "3(12~40,52~60)" are two. */
function passagesOf(citation: string, links: AnswerLink[], citable: Set<number>): CitedPassage[] {
  const index = parseInt(citation, 10);
  const [, coordinates] = /\((.*)\)/.exec(citation) ?? [];
  const link = links[index - 1];
  if (!coordinates || !link || !citable.has(index)) return [];
  const ranges = coordinates.includes('~') ? coordinates.split(',') : [coordinates.replace(',', '~')];
  const type = isTableLink(link) ? 'Kesh' : 'NEWS';
  return ranges.map((range) => {
    const [start, end] = range.split('~').map(Number);
    return { index, start, end, type };
  });
}

/** Code reaches from a line like this, perhaps the first of a list item or quotation, to one that ends it. */
const CODE_FENCE = /^(?:[\s>*+-]|\d+[.)]\s)*(`{3,}(?=[^`]*$)|~{3,})/;

/** Calls `convert` for the lines of the text; those within code lose their markers, those of charts stay. */
function convertLines(text: string, convert: (line: string, index: number) => string): string {
  let fence = '';
  let isChart = false;
  const lines = text.split('\n').map((line, index) => {
    if (isChart || (!fence && line.startsWith('>>>echarts'))) {
      isChart = !line.startsWith('<<<');
      return line;
    }
    const plain = line.replace(CITATION_PATTERN, '');
    const [, mark] = CODE_FENCE.exec(plain) ?? [];
    if (fence) {
      if (mark?.startsWith(fence) && plain.trimEnd().endsWith(mark)) fence = '';
      return plain;
    }
    if (mark) fence = mark;
    return mark ? plain : convert(line, index);
  });
  return lines.join('\n');
}

/** In markdown an empty line ends a block. */
const withoutEmptyLines = (chart: string) => chart.replace(/\n\s*(?=\n)/g, '');

/** Positions of recognised names count the lines that aren't blank. */
function entitiesByLine(text: string, nerList: NerList): Map<number, NerEntity[]> {
  const written = text.split('\n').flatMap((line, index) => (line.trim() ? [{ line, index }] : []));
  return new Map(written.map(({ line, index }, position) => [index, entitiesOf(line, nerList[position])]));
}

/** Turns the markers of a finished answer into links to its sources, and recognised names into links to securities. */
export function processAnswerText({ links, sources, citeList = [], nerList = [], ...answer }: AnswerText) {
  const text = answer.text.replace(ECHARTS_BLOCK_PATTERN, withoutEmptyLines);
  const result: ProcessedAnswerText = { text, done: false };
  try {
    const entities = entitiesByLine(text, nerList);
    result.text = convertLines(text, (line, index) => withEntityLinks(line, entities.get(index) ?? []));
    result.text = insertCitations(result.text, citeList);

    const citable = new Set(citedSourceIndexes({ showText: result.text, ...sources }));
    const marker = (run: string, offset: number) => {
      if (offset === 0) return '';
      const citations = [...run.matchAll(CITED_NUMBER_PATTERN)].slice(0, MAX_CITATIONS);
      const groups = citations
        .map(([citation]) => passagesOf(citation, links, citable))
        .filter(({ length }) => length);
      return groups.length ? `[#](${citationAddress(groups)})` : '';
    };
    result.text = convertLines(result.text, (line) => line.replace(CITATION_PATTERN, marker));
    result.done = true;
  } catch (error) {
    console.error('[MarkdownContent] answer text not converted:', error);
  }
  return result;
}
