/*
 * Draws a cover picture from a name and builds the caption file of a public meeting on request,
 * without storing either.
 */
import { chance } from '../market/chance';
import { publicMeetings } from '../meetings/MeetingBook';
import { captionFile, writtenDown } from '../meetings/writtenDown';
import { Reply, type Service } from '../service';

function cover(name: string): string {
  // The hue comes from the name through chance; a value of 0.5 would give 180 degrees.
  const hue = Math.floor(360 * chance(name));
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 160 90"><rect width="160" height="90" fill="hsl(${hue} 45% 38%)"/><circle cx="128" cy="20" r="46" fill="hsl(${hue} 55% 52%)"/><path d="M20 70V44m16 26V34m16 36V50" stroke="#fff" stroke-width="6"/></svg>`;
}

/** Pictures and texts of meetings: they ask for no token. */
export const service: Service = {
  routes: {
    'GET /RTCSource/image/*': ({ params }) =>
      new Reply(200, cover(params.rest), { 'content-type': 'image/svg+xml' }),
    'GET /RTCSource/transcript/:name': ({ params }) => {
      // A name that doesn't fit leaves id undefined, which turns into NaN, finds no meeting and
      // ends in the 404 below. "12-ENG.vtt" asks for meeting 12 in English.
      const [, id, language] = /^(\d+)-(CHN|ENG)\.vtt$/.exec(params.name) ?? [];
      const meeting = publicMeetings.get(Number(id));
      if (!meeting) return new Reply(404);
      const texts = writtenDown([meeting.title, meeting.titleEn], [meeting.people, meeting.peopleEn]);
      return new Reply(200, captionFile(texts, language === 'ENG' ? 1 : 0), { 'content-type': 'text/vtt' });
    },
  },
};
