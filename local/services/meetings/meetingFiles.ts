/*
 * Serves what belongs to a meeting as files: drawn covers, caption texts and recordings. A
 * recording is either the bytes held by a user's own record or one of a few files on disk, and
 * both go out through inRanges together with the call.
 */
import { readFile } from 'node:fs/promises';
import { inRanges } from '../../inRanges';
import { chance } from '../../market/chance';
import { ownRecords, publicMeetings } from '../../meetings/MeetingBook';
import { captionFile, writtenDown } from '../../meetings/writtenDown';
import { Reply, type Service } from '../../service';

function cover(name: string): string {
  // The two fills share this hue and differ in saturation and lightness, so a cover keeps to one
  // colour.
  const hue = Math.floor(360 * chance(name));
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 160 90"><rect width="160" height="90" fill="hsl(${hue} 45% 38%)"/><circle cx="128" cy="20" r="46" fill="hsl(${hue} 55% 52%)"/><path d="M20 70V44m16 26V34m16 36V50" stroke="#fff" stroke-width="6"/></svg>`;
}

/** 90 seconds that show and sound their time; the playlist names parts of the same film. */
const RECORDINGS: Record<string, string> = {
  'film.mp4': 'video/mp4',
  'film.m3u8': 'application/vnd.apple.mpegurl',
  'sound.m4a': 'audio/mp4',
};

/** Pictures, texts and recordings of meetings: they ask for no token. */
export const service: Service = {
  routes: {
    'GET /RTCSource/image/*': ({ params }) =>
      new Reply(200, cover(params.rest), { 'content-type': 'image/svg+xml' }),
    'GET /RTCSource/recording/:name': async (call) => {
      const { name } = call.params;
      // "own-7" looks up record 7. Any other name becomes NaN and finds no record, so it goes on
      // to the files on disk, as does a record without bytes.
      const own = ownRecords.get(Number(/^own-(\d+)$/.exec(name)?.[1]));
      if (own?.bytes) return inRanges(call, own.bytes, 'application/octet-stream');
      // Only names listed in RECORDINGS get into the path below. Object.hasOwn also keeps out
      // inherited keys such as "constructor".
      if (!Object.hasOwn(RECORDINGS, name)) return new Reply(404);
      const file = await readFile(new URL(`../../meetings/recordings/${name}`, import.meta.url));
      return inRanges(call, file, RECORDINGS[name]);
    },
    'GET /RTCSource/transcript/:name': ({ params }) => {
      const [, id, language] = /^(\d+)-(CHN|ENG)\.vtt$/.exec(params.name) ?? [];
      const meeting = publicMeetings.get(Number(id));
      if (!meeting) return new Reply(404);
      const texts = writtenDown([meeting.title, meeting.titleEn], [meeting.people, meeting.peopleEn]);
      // Texts come in pairs, Chinese at index 0 and English at index 1.
      return new Reply(200, captionFile(texts, language === 'ENG' ? 1 : 0), { 'content-type': 'text/vtt' });
    },
  },
};
