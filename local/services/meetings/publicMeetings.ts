/*
 * Serves the public meetings: search, details, recommendations, what was said in them, and the
 * favourites of each user. Lists are filtered from the shared map, sorted where order matters, cut
 * to a page and only then turned into rows for the asking user. State is worked out by stateOf on
 * each request and decides whether a live stream or a replay is offered. Two local routes show and
 * change the stored data, and seeding fills it on loading and on reset.
 */
import { readTime, utcText } from '../../meetings/beijingClock';
import {
  favoritesOf,
  type PublicMeeting,
  publicMeetings,
  ownRecords,
  recordsOf,
  RELATIONS,
} from '../../meetings/MeetingBook';
import { ownRow, publicRow, stateOf } from '../../meetings/meetingRows';
import { pageOf } from '../../meetings/pageOf';
import { addressOf } from '../../meetings/recordings';
import { addFutureMeetings, industries, properties, seedMeetings } from '../../meetings/seedMeetings';
import { answered, fieldsOf, refused, withMeetingToken } from '../../meetings/withMeetingToken';
import { digestOf, writtenDown } from '../../meetings/writtenDown';
import { type Call, Reply, type Service } from '../../service';

const latestFirst = (a: { startAt: number }, b: { startAt: number }) => b.startAt - a.startAt;

const nameMatches = (entry: { title: string; titleEn: string }, keyword: unknown) => {
  // A missing keyword becomes the empty string, which every title contains, so nothing is filtered
  // out. Both titles are joined, so a word in either language is found.
  const wanted = String(keyword ?? '').toLowerCase();
  return `${entry.title} ${entry.titleEn}`.toLowerCase().includes(wanted);
};

/**
 * An undefined bound leaves that side open; given bounds are inclusive.
 */
const isWithin = ({ startAt }: { startAt: number }, from: number | undefined, to: number | undefined) =>
  startAt >= (from ?? Number.NEGATIVE_INFINITY) && startAt <= (to ?? Number.POSITIVE_INFINITY);

/** An absent list of wanted values asks for nothing in particular. */
const isAmong = (wanted: unknown, value: unknown) => !Array.isArray(wanted) || wanted.includes(value);

/**
 * Routes name the id differently, hence the parameter. An absent or unreadable id becomes NaN and
 * finds no meeting.
 */
const meetingOf = (call: Call, name = 'liveId'): PublicMeeting | undefined =>
  publicMeetings.get(Number(fieldsOf(call)[name]));

/** For a meeting that has been held and may be heard of. */
const aboutReplay = (answer: (meeting: PublicMeeting) => unknown) =>
  withMeetingToken((call) => {
    const meeting = meetingOf(call);
    if (!meeting) return refused(404, '会议不存在');
    // Meetings that are still to come, running or closed get a successful null rather than an
    // error; only an unknown id is refused.
    return answered(stateOf(meeting) === 3 && !meeting.isClosed ? answer(meeting) : null);
  });

/**
 * The texts are made anew from titles and speakers on each call, so digest, viewpoints and
 * abstract of a meeting all start from the same input.
 */
const textsOf = ({ title, titleEn, people, peopleEn }: PublicMeeting) =>
  writtenDown([title, titleEn], [people, peopleEn]);

/** Streams are named in hexadecimal Base64 that ends with the reply's key. */
function signed(url: string) {
  const signKey = 'k7';
  // A reader undoes the steps backwards: decode the hexadecimal, cut signKey off the end, decode
  // the Base64 and parse the JSON list. With the key "k7" the result ends in 6b37, the hexadecimal
  // of those two characters. The key must be appended between the two encodings, not after them.
  const list = Buffer.from(JSON.stringify([{ type: 'm3u8', url }])).toString('base64');
  return { broadcastUrlV3: Buffer.from(list + signKey).toString('hex'), signKey };
}

function search(call: Call, userId: string) {
  const wanted = fieldsOf(call);
  const [from, to] = [readTime(wanted.minStartTime), readTime(wanted.maxStartTime)];
  // This scope searches the user's own link records instead of public meetings. Only keyword and
  // start time count here; filters for state, property and category are not applied.
  if (wanted.searchScope === 'NETWORK_RESOURCE') {
    const links = recordsOf(userId)
      .filter((record) => record.relationType === RELATIONS.link)
      .filter((record) => nameMatches(record, wanted.keyword) && isWithin(record, from, to));
    return answered(pageOf(links.sort(latestFirst).map(ownRow), wanted));
  }
  // Spreading the map's values makes a new array, so the sort below leaves the map's order alone.
  // Filters combine with "and", and network resources are left out only when the flag is exactly
  // false, not when it is missing.
  const found = [...publicMeetings.values()].filter(
    (meeting) =>
      nameMatches(meeting, wanted.keyword) &&
      isWithin(meeting, from, to) &&
      isAmong(wanted.liveStates, stateOf(meeting)) &&
      isAmong(wanted.propertyIds, meeting.propertyId) &&
      isAmong(wanted.newCategoryIds, meeting.categoryId) &&
      (wanted.includeNetworkResource !== false || !meeting.isNetworkResource),
  );
  // Only the meetings of the requested page are turned into rows, after sorting and cutting.
  const page = pageOf(found.sort(latestFirst), wanted);
  return answered({ ...page, list: page.list.map((meeting) => publicRow(meeting, userId)) });
}

function detail(call: Call, userId: string) {
  const meeting = meetingOf(call, 'id');
  if (!meeting) return refused(404, '会议不存在或已下线');
  // The favourite mark is taken out of the row because the reply carries it under liveMember,
  // apart from the facts of the meeting.
  const { isFavorite, ...liveInfo } = publicRow(meeting, userId);
  const about = {
    description: `<p>${meeting.organization}主办，${meeting.people}主讲。</p><p><a href="https://www.orvex.example/meetings/${meeting.liveId}">会议主页</a></p>`,
    descriptionEn: `<p>Held by ${meeting.organizationEn}, with ${meeting.peopleEn}.</p>`,
  };
  const data = { liveInfo: { ...liveInfo, ...about }, liveMember: { isFavorite } };
  // This check has to come before the one for running meetings: a closed meeting then never gets
  // joinAuthInfo, even while it is on. The refusal still carries the details, so they can be shown
  // beside the message.
  if (meeting.isClosed) return refused(601114, '本场会议仅对受邀客户开放', data);
  // State 2 means running. Only then are the stream and its type added; otherwise the plain
  // details are the whole answer.
  if (stateOf(meeting) !== 2) return answered(data);
  return answered({
    ...data,
    liveInfo: { ...data.liveInfo, liveModel: 30, liveStreamType: 'video' },
    joinAuthInfo: signed(addressOf(meeting.recording)),
  });
}

/** Public meetings: lists, details, what was written down, and the mark of a favourite. */
export const service: Service = {
  routes: {
    'POST /RTCWeb/live/search': withMeetingToken((call, { userid }) => search(call, userid)),
    'POST /RTCWeb/live/queryDetail': withMeetingToken((call, { userid }) => detail(call, userid)),
    'POST /RTCWeb/liveSearch/hotLives': withMeetingToken((call, { userid }) => {
      const past = [...publicMeetings.values()].filter((meeting) => stateOf(meeting) === 3);
      // A missing, zero or unreadable number falls back to 10.
      const count = Number(fieldsOf(call).num) || 10;
      // The past meetings come in the order of the map; nothing here ranks them.
      return answered(past.slice(0, count).map((meeting) => publicRow(meeting, userid)));
    }),
    'GET /RTCWeb/liveType/queryLiveTypeAll': withMeetingToken(() =>
      answered({
        propertyList: properties,
        varietyList: [
          {
            varietyId: 1,
            name: '股票',
            nameEn: 'Stocks',
            newCategoryList: industries.map(({ code, name, nameEn }) => ({
              newCategoryId: Number.parseInt(code, 10),
              name,
              nameEn,
            })),
          },
        ],
      }),
    ),
    'POST /RTCWeb/liveType/queryLiveType': withMeetingToken((call) => {
      const meeting = meetingOf(call);
      return meeting
        ? answered({ propertyId: meeting.propertyId, zoltCodes: meeting.codes })
        : refused(404, '会议不存在');
    }),
    'POST /RTCWeb/live/getLiveRecommendation': withMeetingToken((call, { userid }) => {
      const meeting = meetingOf(call);
      // Related means sharing the property; the meeting itself is left out by comparing objects,
      // and at most four others are returned.
      const related = [...publicMeetings.values()].filter(
        (other) => other !== meeting && other.propertyId === meeting?.propertyId,
      );
      return answered(related.slice(0, 4).map((other) => publicRow(other, userid)));
    }),
    'POST /RTCWeb/liveDigest/queryQarnLiveDigest': aboutReplay((meeting) => digestOf(textsOf(meeting))),
    'POST /RTCWeb/liveDigest/queryLiveEarningsCall': aboutReplay((meeting) => digestOf(textsOf(meeting))),
    'POST /RTCWeb/liveDigest/queryLiveViewpoint': aboutReplay((meeting) => ({
      qaDigestItems: textsOf(meeting).questions.map(([q, a]) => ({ q: q[0], a: a[0] })),
    })),
    'POST /RTCWeb/liveDigest/queryLiveAbstract': aboutReplay((meeting) => {
      // The abstract is a pair, Chinese first and English second.
      const [digest, digestEn] = textsOf(meeting).abstract;
      return { digest, digestEn };
    }),
    'POST /RTCWeb/liveRecord/queryLiveCaption': aboutReplay(({ liveId, recording }) => ({
      liveCaptionDTOS: (recording ? ['CHN', 'ENG'] : []).map((captionType) => ({
        captionType,
        zlUrl: `/RTCSource/transcript/${liveId}-${captionType}.vtt`,
      })),
    })),
    'POST /RTCWeb/liveRecord/queryLiveTranscript': aboutReplay(() => null),
    'POST /RTCWeb/liveRecord/queryLiveRecord': aboutReplay(({ recording }) => ({
      duration: recording ? 90 : 0,
      broadcastUrl: addressOf(recording),
      fileFormat: recording && { film: 'mp4', playlist: 'm3u8', sound: 'm4a' }[recording],
    })),
    'POST /RTCWeb/live/queryMyFavorites': withMeetingToken((call, { userid }) => {
      // The bounds are split off because they are read differently here; the remaining fields go
      // on to pageOf.
      const { minStartTime, maxStartTime, ...wanted } = fieldsOf(call);
      // This list alone takes Beijing's time.
      const bounds = [minStartTime, maxStartTime].map((text) => readTime(text, { isBeijing: true }));
      // A favourite whose meeting is gone from the map is skipped: flatMap drops the empty array.
      const marked = [...favoritesOf(userid)].flatMap((liveId) => publicMeetings.get(liveId) ?? []);
      const rows = marked.filter((meeting) => isWithin(meeting, bounds[0], bounds[1])).sort(latestFirst);
      const page = pageOf(rows, wanted, 20);
      return answered({ ...page, list: page.list.map((meeting) => publicRow(meeting, userid)) });
    }),
    'POST /RTCWeb/liveMember/updateAction': withMeetingToken((call, { userid }) => {
      const { isFavorite } = fieldsOf(call);
      const meeting = meetingOf(call);
      // The flag must be a real boolean. Were a missing one accepted, the branch below would read
      // it as a wish to remove the mark.
      if (!meeting || typeof isFavorite !== 'boolean') return refused(400, '参数错误');
      // Marking twice or removing an absent mark changes nothing, so a repeated request does no
      // harm.
      if (isFavorite) favoritesOf(userid).add(meeting.liveId);
      else favoritesOf(userid).delete(meeting.liveId);
      return answered();
    }),
    'GET /local/meetings': () => [
      ...[...publicMeetings.values()].map((meeting) => ({
        id: `live:${meeting.liveId}`,
        title: meeting.title,
        status: stateOf(meeting),
        startTime: utcText(meeting.startAt),
      })),
      ...[...ownRecords.values()].map(({ amtgId, title, status, userId }) => ({
        id: `amtg:${amtgId}`,
        title,
        status,
        userId,
      })),
    ],
    'POST /local/meetings': (call) => {
      const { count, amtgId, amtgStatus } = fieldsOf(call);
      // Without a count no meetings are added. This happens before the record is looked up, so a
      // 404 for amtgId does not take them back.
      addFutureMeetings(Number(count) || 0);
      const record = ownRecords.get(Number(amtgId));
      if (amtgId !== undefined && !record) return new Reply(404);
      if (record) record.status = Number(amtgStatus);
      return new Reply(204);
    },
  },
  reset: seedMeetings,
};

// Fills the map as soon as the module loads, so the first request finds meetings without a reset
// before it.
seedMeetings();
