import { useCallback, useMemo, useState } from 'react';
import { useParams, useSearchParams } from 'react-router';
import { nativeGoBack } from '~/app/host/navigation/pageNavigation';
import { useOpenPage } from '~/app/host/navigation/useOpenPage';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { useRouteAppHeader } from '~/ui/header/useRouteAppHeader';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { normalizeMeetingListQuery } from '../data/cache/meetingCacheKeys';
import { MeetingDetailMode } from '../detail/MeetingDetailMode';
import type { Meeting } from '../records/Meeting';
import { meetingRoute } from '../records/meetingRoute';
import { useMeetingStars } from '../rows/useMeetingStars';
import { groupByDay } from './groupByDay';
import { MeetingList } from './MeetingList';
import './MeetingListPage.css';
import type { ViewFilters } from './meetingPageMemory';
import { MeetingToolbar } from './MeetingToolbar';
import { MeetingTopNavigation } from './MeetingTopNavigation';
import { MeetingTypesMissing } from './MeetingTypesMissing';
import { useDockPlace } from './useDockPlace';
import { useMeetingPlace } from './useMeetingPlace';
import { useMeetingList } from './useMeetingList';
import { useMeetingPageView } from './useMeetingPageView';
import { useMeetingTypes } from './useMeetingTypes';
import { useShownMeetings } from './useShownMeetings';

const RecordingUploadSheet = lazyComponent(() =>
  import('../upload/RecordingUploadSheet').then((m) => m.RecordingUploadSheet),
);

/** The user's meetings and all public ones; one of them opens over the list, which stays as it was. */
export function MeetingListPage() {
  const { meetingId } = useParams();
  const isShown = !meetingId;
  const language = useAppLanguage();
  const { openPage } = useOpenPage();
  const { tab, scope, view, changeView, selectScope } = useMeetingPageView();
  const types = useMeetingTypes();
  const stars = useMeetingStars();

  const { filters } = view;
  const type = types.types.some(({ key }) => key === filters.type) ? filters.type : '';
  const query = useMemo(
    () =>
      normalizeMeetingListQuery({
        scope,
        language,
        filters: { ...filters, type: scope === 'all' ? type : '' },
      }),
    [scope, language, filters, type],
  );
  const isReady = scope !== 'all' || types.types.length > 0;
  const list = useMeetingList(query, { isReady, isShown, changes: stars.changes });
  const meetings = useShownMeetings(scope, list.snapshot, stars.memberships);
  const days = useMemo(() => groupByDay(meetings), [meetings]);

  const { box } = useMeetingPlace({ listKey: list.key, scope, rows: days, isShown });
  useDockPlace(box, isShown);

  const stepBack = useStepBack();
  const isShortcut = useSearchParams()[0].get('orvexMenuShortcut') === '1';
  const back = () => {
    if (!isShortcut || !nativeGoBack()) stepBack();
  };
  const { showRouteAppHeader } = useRouteAppHeader({
    title: '',
    onBack: back,
    nativeMode: 'full',
    enabled: isShown,
  });

  const changeFilters = (next: Partial<ViewFilters>) => changeView({ filters: { ...filters, ...next } });
  const openMeeting = useCallback(
    (meeting: Meeting) => {
      const route = meetingRoute(meeting);
      if (route) openPage(route, { independent: true, state: { meeting } });
    },
    [openPage],
  );
  const [isUploading, setIsUploading] = useState(false);
  const upload = scope === 'uploads' ? () => setIsUploading(true) : undefined;
  const closeUpload = () => setIsUploading(false);

  return (
    <div
      className={`meeting-page meeting-page--chat meeting-page--${isShown ? 'list' : 'detail'}`}
      data-meeting-scope={scope}
      data-meeting-key={meetingId ? `meeting:${meetingId}` : ''}
    >
      <div
        className={`meeting-page__list${showRouteAppHeader ? ' route-app-header-page' : ''}`}
        hidden={!isShown}
      >
        <MeetingTopNavigation
          activeTab={tab}
          auxiliary={scope === 'ai' || scope === 'network' ? scope : undefined}
          types={types.types}
          activeType={type}
          onTabChange={selectScope}
          onTypeChange={(key) => changeFilters({ type: key })}
          onOpenSearch={() => {
            const path = `/meeting/search?scope=${scope}`;
            openPage(path, { independent: true, nativePath: `${path}&nativePage=1` });
          }}
          shortcutBack={isShortcut ? back : undefined}
          onAdd={upload}
        />
        <MeetingToolbar
          timeMode={filters.timeMode}
          onTimeChange={(timeMode) => changeFilters({ timeMode, customStartDate: '', customEndDate: '' })}
        />
        <div ref={box} className="meeting-page__body">
          {isReady || types.status === 'loading' ? (
            <MeetingList
              of={list}
              days={days}
              pending={stars.pending}
              onOpen={openMeeting}
              onStar={stars.toggle}
              onUpload={upload}
            />
          ) : (
            <MeetingTypesMissing hasFailed={types.status === 'failed'} onReload={types.retry} />
          )}
        </div>
      </div>
      {meetingId && <MeetingDetailMode meetingId={meetingId} />}
      <LazyPart onClose={closeUpload}>
        {isUploading && <RecordingUploadSheet onClose={closeUpload} onViewRecords={closeUpload} />}
      </LazyPart>
    </div>
  );
}
