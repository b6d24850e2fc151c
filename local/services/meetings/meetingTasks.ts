/*
 * Turns requests to the assistant into records of the signed-in user and answers with the id of
 * the new record. An online meeting is stored as waiting, with the times it was given; a link is
 * first examined by one call, then made into a task by another, whose record is handed on to be
 * finished.
 */
import { HOUR, readTime } from '../../meetings/beijingClock';
import { addRecord, RELATIONS } from '../../meetings/MeetingBook';
import { finishSoon } from '../../meetings/recordings';
import { answered, fieldsOf, refused, withMeetingToken } from '../../meetings/withMeetingToken';
import type { Service } from '../../service';

/** What the assistant is sent to: online meetings, and films behind links. */
export const service: Service = {
  routes: {
    'POST /RTCWeb/amtg/createAIMeeting': withMeetingToken((call, { userid }) => {
      const { meetingInfo } = fieldsOf(call);
      // Object() turns a missing meetingInfo into an empty object, so it ends in the refusal below
      // instead of throwing.
      const { title, meetingCode, startTime, endTime } = Object(meetingInfo) as Record<string, string>;
      const [startAt, endAt] = [readTime(startTime), readTime(endTime)];
      // The code must be 9 to 12 digits without spaces, both times must be readable, and the end
      // must lie after the start; equal times are refused.
      if (!/^\d{9,12}$/.test(meetingCode) || !startAt || !endAt || endAt <= startAt) {
        return refused(400, '会议信息不完整');
      }
      const record = addRecord({
        userId: userid,
        relationType: RELATIONS.aiListen,
        title,
        titleEn: title,
        startAt,
        endAt,
        // Says so when it is first asked for, then waits.
        status: 0,
        meetingCode,
        recording: 'sound',
      });
      return answered({ amtgId: record.amtgId });
    }),
    'POST /RTCWeb/amtg/parseMediaUrl': withMeetingToken((call) => {
      const address = String(fieldsOf(call).originalUrl);
      // A missing address becomes the text "undefined", which isn't an absolute URL and is refused
      // too.
      if (!URL.canParse(address)) return refused(400, '链接无法识别');
      return answered({
        mediaUrl: `${address}#media`,
        mediaType: 'video',
        title: '链接里的视频',
        extractMode: 1,
      });
    }),
    'POST /RTCWeb/amtg/createMediaUrlTask': withMeetingToken((call, { userid }) => {
      const { originalUrl, mediaUrl, title } = fieldsOf(call);
      // The media address only has to be present: the record doesn't keep it, and the film it gets
      // is the same for each link.
      if (!URL.canParse(String(originalUrl)) || !mediaUrl) return refused(400, '链接无法识别');
      const name = String(title || '链接里的视频');
      const record = addRecord({
        userId: userid,
        relationType: RELATIONS.link,
        title: name,
        titleEn: name,
        startAt: Date.now(),
        endAt: Date.now() + HOUR,
        status: 40,
        recording: 'film',
      });
      finishSoon(record);
      return answered({ amtgId: record.amtgId });
    }),
  },
};
