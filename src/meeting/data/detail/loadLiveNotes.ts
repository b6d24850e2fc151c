import { listOf, recordOf } from '~/app/base/records/read';
import type { MeetingNotes, MeetingQaItem } from '../../records/notes/MeetingNotes';
import { parseMeetingNotes } from '../../records/notes/parseMeetingNotes';
import { asText, presentOf } from '../../records/rowValues';
import { meetingCall } from '../service/meetingRequest';
import { meetingServicePaths as paths } from '../service/meetingServicePaths';
import { optionalMeetingPart } from '../service/withMeetingTimeout';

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
  minutesOnly: boolean,
): Promise<MeetingNotes> {
  const ask = (path: string, more?: object) => meetingCall({ path, body: { liveId, ...more }, language });
  const type = recordOf(
    await meetingCall({ path: paths.liveTypeById, body: { liveId }, language, timeoutMs: 6000 }),
  );
  const propertyId = Number(presentOf(type.propertyId, recordOf(type.property).propertyId));
  const isEarningsCall = !minutesOnly && propertyId === EARNINGS_CALL_PROPERTY_ID;
  const [digest, qaItems] = await Promise.all([
    optionalMeetingPart(
      () => (isEarningsCall ? ask(paths.liveEarningsCall, { digestType: 9 }) : ask(paths.liveDigestLegacy)),
      '会议纪要加载',
    ),
    isEarningsCall
      ? optionalMeetingPart(() => ask(paths.liveViewpoint).then(parseViewpointItems), '会议问答加载')
      : null,
  ]);
  return { ...parseMeetingNotes(digest ?? {}, { locale: language }), ...(qaItems?.length && { qaItems }) };
}
