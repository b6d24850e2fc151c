/*
 * Turns stored meetings and records into the rows that lists show. A public meeting's state is
 * worked out from the clock at each call, and its playback and minutes flags follow from that
 * state. A subscription is resolved by its live id to the public meeting and reuses that row,
 * while other records, and subscriptions whose meeting isn't found, are described from their own
 * fields.
 */
import { utcText } from './beijingClock';
import { favoritesOf, type OwnRecord, type PublicMeeting, publicMeetings, RELATIONS } from './MeetingBook';
import { properties } from './seedMeetings';

/** The account under which network resources are published. */
const NETWORK_ANCHOR = 18693;
const ORDINARY_ANCHOR = 20417;

/** 1 can be booked, 2 is on the air, 3 is over. */
export function stateOf({ startAt, endAt }: Pick<PublicMeeting, 'startAt' | 'endAt'>): 1 | 2 | 3 {
  if (Date.now() < startAt) return 1;
  // The end itself no longer counts: a meeting from 10:00 to 11:00 is 2 at 10:00 and 3 at 11:00.
  return Date.now() < endAt ? 2 : 3;
}

/** A public meeting as lists carry it. */
export function publicRow(meeting: PublicMeeting, userId: string) {
  const { liveId, startAt, endAt, propertyId, isNetworkResource, recording } = meeting;
  const property = properties.find((one) => one.propertyId === propertyId);
  const state = stateOf(meeting);
  return {
    liveId,
    title: meeting.title,
    titleEn: meeting.titleEn,
    startTime: utcText(startAt),
    endTime: utcText(endAt),
    currentState: state,
    propertyId,
    columnTitle: property?.name,
    columnTitleEn: property?.nameEn,
    organization: meeting.organization,
    organizationEn: meeting.organizationEn,
    anchorDisplayName: meeting.people,
    anchorDisplayNameEn: meeting.peopleEn,
    anchors: [{ anchorId: isNetworkResource ? NETWORK_ANCHOR : ORDINARY_ANCHOR }],
    iconId: `covers/${propertyId}.svg`,
    hasPlayback: state === 3 && !!recording,
    hasMinutes: state === 3,
    isFavorite: favoritesOf(userId).has(liveId),
  };
}

const isDone = ({ status }: OwnRecord) => status === 51;

/** A record of the user's own. A subscription shows its meeting as it is now. */
export function ownRow(record: OwnRecord) {
  const { amtgId, relationType, liveId, userId, status, meetingCode } = record;
  // Seeded live ids start at 1, so 0 finds nothing for a record without one.
  const meeting = publicMeetings.get(liveId ?? 0);
  if (relationType === RELATIONS.subscription && meeting) {
    return { ...publicRow(meeting, userId), amtgId, relationType, status };
  }
  // Status 40 gives 1, 51 gives 2 and the rest 0; mediaStatus has no middle step and stays 0 at
  // 40.
  const step = status === 40 ? 1 : 0;
  const generated = isDone(record) ? 2 : step;
  return {
    amtgId,
    relationType,
    title: record.title,
    titleEn: record.titleEn,
    startTime: utcText(record.startAt),
    endTime: utcText(record.endAt),
    createTime: utcText(record.startAt),
    status,
    meetingCode,
    generationStatus: { captionStatus: generated, summaryStatus: generated, abstractStatus: generated },
    mediaStatus: (record.recording || record.bytes) && isDone(record) ? 2 : 0,
  };
}
