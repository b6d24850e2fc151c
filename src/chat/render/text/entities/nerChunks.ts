import { parseNerTarget } from '~/app/base/links/nerLink';
import type { NerEntity, NerList } from './NerEntity';

/** The recognition service counts in Unicode characters, we in UTF-16 units. */
const CHUNK_LENGTH = 500;
/** A name that a chunk cuts in two stands whole in the next one. */
const OVERLAP = 24;
const SENTENCE_ENDS = '\n。！？!?；;';

/** A slice of a text that the service reads in one request. */
export interface NerChunk {
  text: string;
  /** Where it begins in the whole text. */
  offset: number;
}

/** Chunks end with a sentence where one ends in their second half. */
export function splitNerChunks(text: string): NerChunk[] {
  const characters = Array.from(text);
  const chunks: NerChunk[] = [];
  let offset = 0;
  for (let start = 0; start < characters.length;) {
    const full = Math.min(start + CHUNK_LENGTH, characters.length);
    const middle = start + CHUNK_LENGTH / 2;
    let end = full;
    while (full < characters.length && end > middle && !SENTENCE_ENDS.includes(characters[end - 1])) end--;
    const endsSentence = end > middle;
    if (!endsSentence) end = full;
    const chunk = characters.slice(start, end).join('');
    if (chunk.trim()) chunks.push({ text: chunk, offset });

    const next = endsSentence || end === characters.length ? end : end - OVERLAP;
    offset += characters.slice(start, next).join('').length;
    start = next;
  }
  return chunks;
}

interface Line {
  text: string;
  start: number;
}

function writtenLines(text: string): Line[] {
  let start = 0;
  const lines = text.split('\n').map((line) => {
    const at = start;
    start += line.length + 1;
    return { text: line, start: at };
  });
  return lines.filter((line) => line.text.trim());
}

const emptyList = (lines: Line[]): NerList => lines.map(() => []);

/**
 * Finds the names that the service read in a chunk in the whole text. What doesn't stand where it should is dropped.
 * `data` holds a list per line that isn't blank, with positions in Unicode characters.
 */
export function mapChunkEntities(text: string, chunk: NerChunk, data: NerList): NerList {
  const lines = writtenLines(text);
  const list = emptyList(lines);
  for (const [position, line] of writtenLines(chunk.text).entries()) {
    const characters = Array.from(line.text);
    const lengthOf = (count: number) => characters.slice(0, count).join('').length;
    for (const found of data[position] ?? []) {
      const { entity, startIndex, endIndex } = found;
      const target = parseNerTarget(found);
      const isInLine = startIndex >= 0 && startIndex <= endIndex && endIndex < characters.length;
      if (!target || !entity || !Number.isInteger(startIndex) || !Number.isInteger(endIndex) || !isInLine)
        continue;
      const start = chunk.offset + line.start + lengthOf(startIndex);
      const end = chunk.offset + line.start + lengthOf(endIndex + 1);
      if (text.slice(start, end) !== entity) continue;
      const row = lines.findIndex((whole) => whole.start <= start && end <= whole.start + whole.text.length);
      if (row < 0) continue;
      const first = start - lines[row].start;
      list[row].push({ ...found, ...target, startIndex: first, endIndex: first + entity.length - 1 });
    }
  }
  return list;
}

const keyOf = ({ startIndex, endIndex, id, type }: NerEntity) => [startIndex, endIndex, id, type].join();

/** What several chunks of one text gave; chunks overlap, so that some names come twice. */
export const mergeNerLists = (text: string, lists: NerList[]): NerList =>
  emptyList(writtenLines(text)).map((_, row) => {
    const found = lists.flatMap((list) => list[row] ?? []);
    return Array.from(new Map(found.map((entity) => [keyOf(entity), entity])).values());
  });
