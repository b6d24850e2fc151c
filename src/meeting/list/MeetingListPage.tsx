import { useEffect, useState } from 'react';
import { useParams, useSearchParams } from 'react-router';
import { nativeGoBack } from '~/app/host/navigation/pageNavigation';
import { useOpenPage } from '~/app/host/navigation/useOpenPage';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { useRouteAppHeader } from '~/ui/header/useRouteAppHeader';
import { lazyComponent } from '~/ui/lazyComponent';
import { preloadLater } from '~/ui/preloadLater';
import { LazyPart } from '~/ui/load/LazyPart';
import { MeetingBrowser } from './MeetingBrowser';
import { MeetingCreationSheets } from './MeetingCreationSheets';
import './MeetingListPage.css';
import { MeetingTopNavigation } from './MeetingTopNavigation';
import { useMeetingPageView } from './useMeetingPageView';
import { useMeetingSheets } from './useMeetingSheets';
import { useMeetingTypes } from './useMeetingTypes';

const MeetingDetailMode = lazyComponent(() =>
  import('../detail/MeetingDetailMode').then((m) => m.MeetingDetailMode),
);

/** The user's meetings and all public ones; one of them opens over the list, which stays as it was. */
export function MeetingListPage() {
  const { meetingId } = useParams();
  const isShown = !meetingId;
  const page = useMeetingPageView();
  const { tab, scope, view, changeView, selectScope } = page;
  const sheets = useMeetingSheets(page, isShown);
  const types = useMeetingTypes();
  const [deleted, setDeleted] = useState<readonly string[]>([]);
  const chosenType = types.all.some(({ key }) => key === view.filters.type) ? view.filters.type : '';

  useEffect(() => preloadLater(MeetingDetailMode.preload), []);

  const { openPage } = useOpenPage();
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
  const openSearch = () => {
    const path = `/meeting/search?scope=${scope}`;
    openPage(path, { independent: true, nativePath: `${path}&nativePage=1` });
  };

  const upload = () => sheets.openCreateSheet('upload');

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
          types={types.all}
          activeType={chosenType}
          onTabChange={selectScope}
          onTypeChange={(type) => changeView({ filters: { ...view.filters, type } })}
          onOpenSearch={openSearch}
          shortcutBack={isShortcut ? back : undefined}
          onNewAi={() => sheets.openCreateSheet('ai')}
          onUpload={upload}
        />
        <MeetingBrowser
          key={scope}
          scope={scope}
          view={view}
          type={chosenType}
          onViewChange={changeView}
          types={types}
          sheets={sheets}
          isShown={isShown}
          deleted={deleted}
          onUpload={scope === 'uploads' ? upload : undefined}
        />
      </div>
      {meetingId && (
        <LazyPart>
          <MeetingDetailMode
            meetingId={meetingId}
            scope={scope}
            onDeleted={(id) => setDeleted((before) => [...before, id])}
          />
        </LazyPart>
      )}
      <MeetingCreationSheets sheets={sheets} />
    </div>
  );
}
