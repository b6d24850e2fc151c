import type { Meeting, MeetingPage } from '../../records/Meeting';
import {
  buildAmtgListBody,
  buildLiveSearchBody,
  type MeetingListScope,
  type MeetingServiceQuery,
  meetingTimeRange,
} from '../../records/meetingQueries';
import { MeetingServiceError } from '../../records/MeetingServiceError';
import { normalizeMeetingPage } from '../../records/normalizeMeeting';
import { type MeetingCatalog, normalizeMeetingCatalog } from '../../records/normalizeMeetingCatalog';
import { recordOf } from '~/app/base/records/read';
import { numberOr } from '../../records/rowValues';
import { meetingCall } from './meetingRequest';
import { meetingServicePaths as paths } from './meetingServicePaths';
import { meetingServiceLanguage } from './sendToMeetingService';

export const LIST_LIMIT_MS = 12_000;
const MAX_FAVORITES = 20;

const USER_SCOPES: readonly MeetingListScope[] = ['mine', 'booked', 'ai', 'uploads', 'history'];

interface LanguageOption {
  language?: string;
}

export async function getMeetings(query: MeetingServiceQuery): Promise<MeetingPage> {
  const { scope = 'mine', pageNum = 1, language } = query;
  if (scope === 'favorites') return getFavorites(query);
  const locale = meetingServiceLanguage(language);
  if (USER_SCOPES.includes(scope)) {
    const body = buildAmtgListBody(scope, query);
    const data = await meetingCall({ path: paths.amtgList, body, language, timeoutMs: LIST_LIMIT_MS });
    return normalizeMeetingPage(data, pageNum, { locale, assumeRoadshowSubscribed: true });
  }
  const body = buildLiveSearchBody(query);
  const data = await meetingCall({ path: paths.liveSearch, body, language, timeoutMs: LIST_LIMIT_MS });
  const page = normalizeMeetingPage(data, pageNum, { locale });
  if (scope !== 'network') return page;
  const asNetwork = (meeting: Meeting): Meeting => ({
    ...meeting,
    network: true,
    source: meeting.source || '网络资源',
  });
  return { ...page, list: page.list.map(asNetwork) };
}

export const getHistory = (query: MeetingServiceQuery): Promise<MeetingPage> =>
  getMeetings({ ...query, scope: 'history' });

export async function getFavorites(query: MeetingServiceQuery): Promise<MeetingPage> {
  const { pageNum = 1, language } = query;
  const wanted = Math.floor(Number(query.pageSize));
  const pageSize = wanted > 0 ? Math.min(wanted, MAX_FAVORITES) : MAX_FAVORITES;
  // Unlike the other lists this one takes Beijing's time.
  const { startTime: minStartTime, endTime: maxStartTime } = meetingTimeRange(query);
  const body = {
    ...query,
    pageNum,
    pageSize,
    ...(minStartTime && { minStartTime }),
    ...(maxStartTime && { maxStartTime }),
  };
  const data = await meetingCall({ path: paths.liveFavorites, body, language, timeoutMs: LIST_LIMIT_MS });
  const page = normalizeMeetingPage(data, pageNum, { locale: meetingServiceLanguage(language) });
  const reply = recordOf(data);
  const size = numberOr(reply.pageSize, 0) || pageSize;
  const pages = numberOr(reply.totalPage, 0) || numberOr(reply.pages, 0);
  return {
    ...page,
    pageSize: size,
    totalPage: pages || Math.max(1, Math.ceil(page.total / size)),
    list: page.list.map((meeting) => ({ ...meeting, isFavorite: true })),
  };
}

export async function getPopularMeetings({ language }: LanguageOption = {}): Promise<Meeting[]> {
  const data = await meetingCall({
    path: paths.liveHotLives,
    body: { num: 20 },
    language,
    timeoutMs: LIST_LIMIT_MS,
  });
  if (!Array.isArray(data)) throw new MeetingServiceError('热门会议数据格式异常');
  return normalizeMeetingPage(data, 1, { locale: meetingServiceLanguage(language) }).list;
}

export async function getCatalog({ language }: LanguageOption = {}): Promise<MeetingCatalog> {
  const data = await meetingCall({
    path: paths.liveTypes,
    method: 'GET',
    language,
    // The public lists wait for it.
    timeoutMs: LIST_LIMIT_MS,
  });
  return normalizeMeetingCatalog(data, { locale: meetingServiceLanguage(language) });
}
