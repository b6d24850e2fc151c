import { listOf, recordOf } from '~/app/base/records/read';
import type { MeetingNotes, MeetingQaItem } from '../../records/notes/MeetingNotes';
import { parseMeetingNotes } from '../../records/notes/parseMeetingNotes';
import { asText, presentOf } from '../../records/rowValues';
import { meetingCall } from '../service/meetingRequest';
import { meetingServicePaths as paths } from '../service/meetingServicePaths';
import type { LoadPart } from './detailParts';

/** The kind of a public meeting whose minutes the service keeps apart, with questions and answers. */
export const EARNINGS_CALL_PROPERTY_ID = 7;

const parseViewpointItems = (data: unknown): MeetingQaItem[] =>
  listOf(recordOf(data).qaDigestItems)
    .map((item) => ({ q: asText(recordOf(item).q).trim(), a: asText(recordOf(item).a).trim() }))
    .filter(({ q, a }) => q || a);

/** Minutes of a public meeting; of a network resource only the plain ones. */
export async function loadLiveNotes(
  liveId: number,
  language: string,
  { minutesOnly, load }: { minutesOnly: boolean; load: LoadPart },
): Promise<MeetingNotes> {
  const ask = (path: string, more?: object) => meetingCall({ path, body: { liveId, ...more }, language });
  const type = recordOf(
    await meetingCall({ path: paths.liveTypeById, body: { liveId }, language, timeoutMs: 6000 }),
  );
  const propertyId = Number(presentOf(type.propertyId, recordOf(type.property).propertyId));
  const isEarningsCall = !minutesOnly && propertyId === EARNINGS_CALL_PROPERTY_ID;
  const [digest, qaItems] = await Promise.all([
    load('minutes', () =>
      isEarningsCall ? ask(paths.liveEarningsCall, { digestType: 9 }) : ask(paths.liveDigestLegacy),
    ),
    isEarningsCall ? load('questions', () => ask(paths.liveViewpoint).then(parseViewpointItems)) : null,
  ]);
  return { ...parseMeetingNotes(digest ?? {}, { locale: language }), ...(qaItems?.length && { qaItems }) };
}
