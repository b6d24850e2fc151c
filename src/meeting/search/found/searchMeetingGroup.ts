import { fetchMeetingListPage } from '../../data/lists/fetchMeetingListPage';
import { loadMeetingList } from '../../data/lists/loadMeetingList';
import { getMeetingListCacheStatus } from '../../data/lists/meetingListCache';
import type { Meeting, MeetingPage } from '../../records/Meeting';
import { matchMeetingsLocally } from './matchMeetingsLocally';
import type { MeetingSearchScope } from './MeetingSearchGroup';

export const SEARCH_PAGE_SIZE = 20;

interface GroupSearch {
  scope: MeetingSearchScope;
  language: string;
  keyword: string;
  pageNum: number;
}

/** The user's own lists come whole, and serve all searches as long as they are fresh. */
export async function loadPersonalRecords(scope: 'mine' | 'uploads', language: string): Promise<Meeting[]> {
  const { entry, fresh } = getMeetingListCacheStatus({ scope, language });
  return entry && fresh ? entry.value.records : (await loadMeetingList({ scope, language })).list;
}

/** One page of what is found: public meetings by the service, the user's own ones here. */
export async function searchMeetingGroup({
  scope,
  language,
  keyword,
  pageNum,
}: GroupSearch): Promise<MeetingPage> {
  if (scope === 'all')
    return fetchMeetingListPage({ scope, language, keyword, pageSize: SEARCH_PAGE_SIZE }, pageNum);
  const records = await loadPersonalRecords(scope, language);
  return matchMeetingsLocally(records, keyword, pageNum, SEARCH_PAGE_SIZE);
}
