import { type Fields, isRecord, listOf, recordOf } from '~/app/base/records/read';
import { asText, isPresent, presentOf } from '../rowValues';
import { decodeEntities } from './decodeEntities';
import { htmlToLine } from './htmlToText';
import type { MeetingNotes, TranscriptLine } from './MeetingNotes';
import { formatTranscriptClock, parseClockSeconds } from './transcriptClock';

const CAPTION_LANGUAGE_CODES = {
  english: ['ENG', 'EN', 'EN-US', 'ENGLISH', '2'],
  chinese: ['CHN', 'ZH', 'ZH-CN', 'CHS', 'CHINESE', '1'],
};
const ROW_LISTS = ['liveCaptionDTOS', 'liveCaptionDtos', 'captions', 'captionList', 'list', 'items'];
const ENGLISH_URLS = ['transcriptEnUrl', 'transcriptENUrl', 'englishTranscriptUrl'];
const CHINESE_URLS = ['transcriptUrl', 'transcriptCnUrl', 'transcriptCHNUrl', 'transcriptChnUrl'];
const BODIES = ['html', 'content', 'richText', 'transcriptHtml', 'captionHtml'];

export interface ParsedTranscript {
  transcript: TranscriptLine[];
  transcriptUrl?: MeetingNotes['transcriptUrl'];
}

const speakerOf = (row: Fields) => asText(presentOf(row.speakerName, row.speaker, row.name));
const textOfRow = (row: Fields) => htmlToLine(presentOf(row.text, row.content, row.caption));
const hasText = ([, text]: TranscriptLine) => !!text;

const urlOf = (row: Fields) => asText(row.zlUrl) || asText(row.url);
const languageOf = (row: Fields) =>
  asText(presentOf(row.captionType, row.captionLanguage, row.language, row.lang))
    .trim()
    .toUpperCase();

/** Where the rows are files, one per language, one of them is read. */
function chooseRows(rows: Fields[], isEnglish: boolean): Fields[] {
  const files = rows.filter((row) => urlOf(row) && languageOf(row));
  if (!files.length) return rows;
  const codes = CAPTION_LANGUAGE_CODES[isEnglish ? 'english' : 'chinese'];
  return [files.find((file) => codes.includes(languageOf(file))) ?? files[0]];
}

function parseReply(reply: unknown, isEnglish: boolean): ParsedTranscript {
  const data = recordOf(reply);
  const list = Array.isArray(reply) ? reply : ROW_LISTS.map((name) => data[name]).find(Boolean);
  const rows = chooseRows(listOf(list).map(recordOf), isEnglish);
  const lines = rows
    .map((row): TranscriptLine => {
      const time = isPresent(row.startSeconds) ? formatTranscriptClock(row.startSeconds) : asText(row.time);
      return [speakerOf(row), textOfRow(row), time];
    })
    .filter(hasText);
  const names = isEnglish ? ENGLISH_URLS : CHINESE_URLS;
  const transcriptUrl = [
    ...names.map((name) => asText(data[name])),
    asText(data.transcriptUrl),
    ...rows.map(urlOf),
  ];
  const body = presentOf(...BODIES.map((name) => data[name]));
  const whole = lines.length || typeof body !== 'string' ? '' : htmlToLine(body);
  return {
    transcript: whole ? [['', whole, '']] : lines,
    transcriptUrl: transcriptUrl.find(Boolean),
  };
}

function parseJsonLines(text: string): TranscriptLine[] {
  if (!/^[{[]|^"/.test(text)) return [];
  let value: unknown;
  try {
    value = JSON.parse(text);
    // Some files hold their list as a text.
    if (typeof value === 'string') value = JSON.parse(value);
  } catch {
    return [];
  }
  const { data, list, items } = recordOf(value);
  const rows = [value, data, list, items].find(Array.isArray) ?? [];
  return rows
    .map((item): TranscriptLine => {
      const row = recordOf(item);
      const interval = decodeEntities(asText(row.intervalTime)).split('-->')[0];
      const seconds = parseClockSeconds(asText(presentOf(row.startTime, row.time, interval)));
      return [speakerOf(row), textOfRow(row), seconds === undefined ? '' : formatTranscriptClock(seconds)];
    })
    .filter(hasText);
}

function parseWebVtt(text: string): TranscriptLine[] {
  const blocks = text.replace(/^WEBVTT[^\n]*\n?/i, '').split(/\n\s*\n/);
  return blocks.flatMap((block): TranscriptLine[] => {
    const lines = block.split('\n').flatMap((line) => line.trim() || []);
    const timing = lines.findIndex((line) => line.includes('-->'));
    const cue = timing < 0 ? '' : lines.slice(timing + 1).join(' ');
    const voice = /<v\s+([^>]+)>/i.exec(cue);
    const words = htmlToLine(voice ? cue.replace(voice[0], '') : cue);
    if (!words) return [];
    const start = lines[timing].split('-->')[0].split(':');
    const seconds = start.reduce((sum, part) => sum * 60 + Number(part.replace(',', '.')), 0);
    return [[voice?.[1].trim() ?? '', words, formatTranscriptClock(seconds)]];
  });
}

function parseFile(source: string): TranscriptLine[] {
  const text = source.replace(/^\uFEFF/, '').replace(/\r\n?/g, '\n');
  const lines = parseJsonLines(text.trim());
  if (lines.length) return lines;
  if (text.includes('WEBVTT')) return parseWebVtt(text);
  const whole = htmlToLine(text);
  return whole ? [['', whole, '']] : [];
}

/** What was said: from a reply of the service, or from the text of a transcript file. */
export function parseMeetingTranscript(
  value: unknown,
  { locale = 'zh-CN' }: { locale?: string } = {},
): ParsedTranscript {
  if (typeof value === 'string') return { transcript: parseFile(value) };
  return parseReply(isRecord(value) || Array.isArray(value) ? value : {}, locale === 'en-US');
}
