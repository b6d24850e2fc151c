/*
 * Lists, shows, adds and deletes the records that belong to one user. Records are looked up
 * together with the caller's id before anything is read or changed. What was said in a record is
 * generated from its titles when asked for, and handed out only once the record is finished.
 */
import { readTime } from '../../meetings/beijingClock';
import {
  book,
  findRecord,
  type OwnRecord,
  ownRecords,
  publicMeetings,
  recordsOf,
  RELATIONS,
} from '../../meetings/MeetingBook';
import { ownRow, stateOf } from '../../meetings/meetingRows';
import { pageOf } from '../../meetings/pageOf';
import { addressOfRecord } from '../../meetings/recordings';
import { answered, fieldsOf, refused, withMeetingToken } from '../../meetings/withMeetingToken';
import { digestOf, writtenDown } from '../../meetings/writtenDown';
import type { Service } from '../../service';

/** As lists group them: 1 is to come, 2 is on, 3 is over, -1 has failed, 0 is none of these. */
function groupOf(record: OwnRecord): number {
  // A subscription follows the state of its public meeting, whatever its own status says. If that
  // meeting can't be found, the status of the record decides.
  const meeting = publicMeetings.get(record.liveId ?? 0);
  if (record.relationType === RELATIONS.subscription && meeting) return stateOf(meeting);
  // Statuses not named here, such as the 40 of a link still being worked on, fall into group 0.
  return { 11: 1, 20: 2, 23: -1, 51: 3 }[record.status] ?? 0;
}

/**
 * A filter that isn't an array lets every value pass, whereas an empty array lets none pass.
 */
const isAmong = (wanted: unknown, value: number) => !Array.isArray(wanted) || wanted.includes(value);

/** For records that are written down. */
const aboutRecord = (answer: (texts: ReturnType<typeof writtenDown>) => unknown) =>
  withMeetingToken((call, { userid }) => {
    const record = findRecord(userid, fieldsOf(call).amtgId);
    if (!record) return refused(404, '记录不存在');
    const texts = writtenDown([record.title, record.titleEn], ['发言人 1', 'Speaker 1']);
    // An unfinished record is answered with success and null, so a caller can tell "not yet" from
    // the 404 for "not there".
    return answered(record.status === 51 ? answer(texts) : null);
  });

/** The user's own records: subscriptions, meetings that the assistant has listened to, links and recordings. */
export const service: Service = {
  routes: {
    'POST /RTCWeb/amtg/queryAmtgListV2': withMeetingToken((call, { userid }) => {
      const wanted = fieldsOf(call);
      const word = String(wanted.searchWord ?? '').toLowerCase();
      // A time that is missing leaves its side open, because comparing with an infinity always
      // succeeds. Both bounds are inclusive and apply to the start of the record.
      const from = readTime(wanted.startTime) ?? Number.NEGATIVE_INFINITY;
      const to = readTime(wanted.endTime) ?? Number.POSITIVE_INFINITY;
      const rows = recordsOf(userid).filter(
        (record) =>
          isAmong(wanted.relationTypes, record.relationType) &&
          isAmong(wanted.statusList, groupOf(record)) &&
          `${record.title} ${record.titleEn}`.toLowerCase().includes(word) &&
          record.startAt >= from &&
          record.startAt <= to,
      );
      // Sorting comes before paging, or each page would be ordered only within itself.
      return answered(pageOf(rows.sort((a, b) => b.startAt - a.startAt).map(ownRow), wanted));
    }),
    // Of a record that isn't there the service tells nothing.
    'POST /RTCWeb/amtg/queryAmtgDetail': withMeetingToken((call, { userid }) => {
      const record = findRecord(userid, fieldsOf(call).amtgId);
      if (!record) return answered({});
      // The row is taken before the status changes, so the first request still reports 0 and moves
      // the record to 11 for the next one. Swapping these two lines would hide the first state.
      const row = ownRow(record);
      if (record.relationType === RELATIONS.aiListen && record.status === 0) record.status = 11;
      const url = addressOfRecord(record);
      return answered({ ...row, url, downloadUrl: url });
    }),
    'POST /RTCWeb/amtg/queryDigest': aboutRecord(digestOf),
    'POST /RTCWeb/amtg/queryAbstract': aboutRecord(({ abstract }) => ({
      digest: abstract[0],
      digestEn: abstract[1],
    })),
    'POST /RTCWeb/amtg/queryCaption': aboutRecord(({ spoken }) => ({
      captions: spoken.map(({ at, speaker, text }) => ({
        startSeconds: at,
        speakerName: speaker[0],
        text: text[0],
      })),
    })),
    'POST /RTCWeb/amtg/addLiveToAmtg': withMeetingToken((call, { userid }) => {
      const meeting = publicMeetings.get(Number(fieldsOf(call).liveId));
      return meeting ? answered({ amtgId: book(userid, meeting).amtgId }) : refused(404, '会议不存在');
    }),
    'POST /RTCWeb/amtg/delete': withMeetingToken((call, { userid }) => {
      const record = findRecord(userid, fieldsOf(call).amtgId);
      // The later fields override those of the successful answer, so this failure keeps its usual
      // shape but carries its own message.
      if (!record) return { ...answered(), success: false, bizMsg: '记录不存在' };
      ownRecords.delete(record.amtgId);
      return answered();
    }),
  },
};
