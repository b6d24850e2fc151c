/*
 * Draws the search result as one section for each scope, or a notice while the words are still
 * being typed. The groups of the result are first combined with the user's stars, so a changed
 * star can move a row to another section without a new search. The regrouped object also drives
 * the hook that holds the scroll position. Requests for more rows go back to the search object,
 * and their outcome returns through the result.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { Button } from '~/ui/controls/Button';
import { LoadState } from '~/ui/load/LoadState';
import { sameMeetingKey } from '../../records/publicIdOf';
import type { Meeting } from '../../records/Meeting';
import { meetingRoute } from '../../records/meetingRoute';
import { MeetingEmptyContent } from '../../rows/MeetingEmptyContent';
import { useMeetingStars } from '../../rows/useMeetingStars';
import { useStarTaps } from '../../rows/useStarTaps';
import type { MeetingSearch, MeetingSearchResult } from './createMeetingSearch';
import { FoundMeeting } from './FoundMeeting';
import './FoundMeetings.css';
import { buildDisplayGroups, type MeetingSearchScope, SEARCH_SCOPES } from './MeetingSearchGroup';
import { useSteadyRows } from './useSteadyRows';

const TITLES: Record<MeetingSearchScope, string> = {
  mine: 'meeting.scope.mine',
  uploads: 'meeting.scope.uploads',
  all: 'meeting.search.publicMeetings',
};

interface FoundMeetingsProps {
  /**
   * Used only to ask for more rows. What is drawn comes from `result`, so the parent has to pass a
   * new one when the search changes.
   */
  of: MeetingSearch;
  result: MeetingSearchResult;
  /** The words are still being typed. */
  isWaiting: boolean;
  onOpen: (meeting: Meeting) => void;
}

/** What was found, the user's own meetings first. */
export function FoundMeetings({ of: search, result, isWaiting, onOpen }: FoundMeetingsProps) {
  const { t } = useTranslation();
  const stars = useMeetingStars();
  // The object must stay the same between unrelated renders: useSteadyRows measures every row
  // again whenever it gets another one.
  const groups = useMemo(
    () => buildDisplayGroups(result.groups, stars.memberships),
    [result.groups, stars.memberships],
  );
  const tapStar = useStarTaps(stars);
  const list = useSteadyRows(groups);
  // A section without rows still stands while it is loading, has failed or has more pages. If all
  // public rows of a page have moved up to the user's own, the button for the next page thus
  // remains within reach.
  const shown = SEARCH_SCOPES.filter((scope) => {
    const { rows, status, hasMore } = groups[scope];
    return rows.length > 0 || status !== 'ready' || hasMore;
  });
  return (
    <div ref={list} aria-live="polite">
      <h2 className="orvex-unseen">{t('meeting.search.results')}</h2>
      {isWaiting && <p className="meeting-search__notice">{t('meeting.search.loading')}</p>}
      {!isWaiting &&
        shown.map((scope) => {
          const { rows, status, hasMore, pageNum } = groups[scope];
          const title = t(TITLES[scope]);
          // Counts the rows left after regrouping, not all hits: of 20 public rows with 2 shown
          // further up, this says 18. Before the first page there is no count.
          const count = pageNum > 0 && t('meeting.search.displayedCount', { count: rows.length });
          // Serves both the retry and the button. A tap while the group is loading does nothing,
          // as the search returns early then.
          const more = () => search.loadMore(scope);
          return (
            <section key={scope} className="meeting-search__group">
              <SectionHeader
                title={title}
                // In its place nothing moves when the rest has come.
                hint={status === 'loading' ? t('meeting.search.loading') : count}
              />
              {rows.map((meeting) => (
                <FoundMeeting
                  key={meetingRoute(meeting)}
                  meeting={meeting}
                  scope={scope}
                  keyword={result.keyword}
                  onOpen={onOpen}
                  onStar={tapStar}
                  isStarPending={stars.pending.has(sameMeetingKey(meeting))}
                />
              ))}
              {status === 'failed' && (
                <LoadState of={{ status, retry: more }} isLine failed={t('meeting.search.failed')} />
              )}
              {status !== 'failed' && hasMore && (
                <Button className="meeting-search__load-more" isBusy={status === 'loading'} onClick={more}>
                  {t('meeting.search.loadMoreGroup', { scope: title })}
                </Button>
              )}
            </section>
          );
        })}
      {!isWaiting && !shown.length && (
        <MeetingEmptyContent
          icon="search"
          text={t('meeting.search.empty')}
          hint={t('meeting.search.emptyHint')}
        />
      )}
    </div>
  );
}
