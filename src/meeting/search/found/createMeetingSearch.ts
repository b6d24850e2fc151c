import { getAccountScope, isAccountScopeReadable } from '~/app/net/accountScope';
import { whenReleased } from '~/ui/touch/whenReleased';
import { meetingCacheRevision } from '../../data/cache/meetingCache';
import { keepFoundMeetings, readFoundMeetings } from './keepFoundMeetings';
import {
  emptySearchGroup,
  mergeGroupPage,
  type MeetingSearchGroup,
  type MeetingSearchGroups,
  type MeetingSearchScope,
  SEARCH_SCOPES,
} from './MeetingSearchGroup';
import { SEARCH_PAGE_SIZE, searchMeetingGroup } from './searchMeetingGroup';

export interface MeetingSearchResult {
  /** "" while nothing is searched. */
  keyword: string;
  groups: MeetingSearchGroups;
}

export interface MeetingSearch {
  read: () => MeetingSearchResult;
  watch: (tell: () => void) => () => void;
  /** Begins anew, unless these are the words that are searched already. */
  search: (keyword: string) => void;
  /** The next page of a group, or what has failed before. */
  loadMore: (scope: MeetingSearchScope) => void;
  /** Tries again what has failed, and asks again behind what is shown when that may be out of date. */
  revalidate: () => void;
}

/** As long as found meetings serve without being asked for again. */
const FRESH_MS = 5 * 60_000;

const emptyGroups = (): MeetingSearchGroups => ({
  mine: emptySearchGroup(),
  uploads: emptySearchGroup(),
  all: emptySearchGroup(),
});

/** One search for all that meetings are, as long as the visit of its page lasts. It belongs to whoever is signed in. */
export function createMeetingSearch(language: string): MeetingSearch {
  const owner = getAccountScope();
  const listeners = new Set<() => void>();
  let result: MeetingSearchResult = { keyword: '', groups: emptyGroups() };
  /** Answers to an earlier one are dropped. */
  let run = Symbol('run');
  let startedAt = 0;
  let revision = '';
  /** Groups whose rows are to be asked for from the first page on. */
  const outdated = new Set<MeetingSearchScope>();

  function show(next: MeetingSearchResult): void {
    result = next;
    for (const tell of listeners) tell();
  }

  const setGroup = (scope: MeetingSearchScope, group: MeetingSearchGroup) =>
    show({ ...result, groups: { ...result.groups, [scope]: group } });

  async function load(scope: MeetingSearchScope): Promise<void> {
    const base = result.groups[scope];
    if (base.status === 'loading') return;
    const { keyword } = result;
    const mine = run;
    const isWanted = () => run === mine && isAccountScopeReadable(owner);
    const isAnew = outdated.has(scope);
    const last = isAnew ? Math.max(1, base.pageNum) : base.pageNum + 1;
    setGroup(scope, { ...base, status: 'loading' });
    let group = isAnew ? emptySearchGroup() : base;
    try {
      do {
        const pageNum = group.pageNum + 1;
        const page = await searchMeetingGroup({ scope, language, keyword, pageNum });
        if (!isWanted()) return;
        group = mergeGroupPage(group, page, pageNum, SEARCH_PAGE_SIZE);
      } while (group.hasMore && group.pageNum < last);
    } catch {
      if (isWanted()) setGroup(scope, { ...base, status: 'failed' });
      return;
    }
    outdated.delete(scope);
    if (scope === 'all') keepFoundMeetings({ language, keyword }, group);
    // Groups that come late push those below them on.
    whenReleased(() => {
      if (isWanted()) setGroup(scope, group);
    });
  }

  function start(keyword: string, groups: MeetingSearchGroups): void {
    run = Symbol(keyword);
    startedAt = Date.now();
    revision = meetingCacheRevision();
    for (const scope of SEARCH_SCOPES) outdated.add(scope);
    show({ keyword, groups });
    if (keyword) for (const scope of SEARCH_SCOPES) void load(scope);
  }

  return {
    read: () => result,
    watch: (tell) => {
      listeners.add(tell);
      return () => listeners.delete(tell);
    },
    search: (keyword) => {
      if (keyword === result.keyword) return;
      const all = keyword ? readFoundMeetings({ language, keyword }) : undefined;
      start(keyword, { ...emptyGroups(), ...(all && { all }) });
    },
    loadMore: (scope) => void load(scope),
    revalidate: () => {
      const { keyword, groups } = result;
      if (!keyword) return;
      if (revision === meetingCacheRevision() && Date.now() - startedAt < FRESH_MS) {
        for (const scope of SEARCH_SCOPES) if (groups[scope].status === 'failed') void load(scope);
        return;
      }
      const settled = (group: MeetingSearchGroup) => ({ ...group, status: 'ready' }) as const;
      const { mine, uploads, all } = groups;
      start(keyword, { mine: settled(mine), uploads: settled(uploads), all: settled(all) });
    },
  };
}
