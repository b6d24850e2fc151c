import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { useLocation } from 'react-router';
import { getUrlParams } from '~/app/base/links/getUrlParams';
import { ResourceRepoProvider, ShareAllowedContext } from '~/chat/engine/item/answerContexts';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { ArtifactsList } from '~/chat/render/steps/ArtifactsList';
import { RouteAppHeader } from '~/ui/header/RouteAppHeader';
import { useRouteAppHeader } from '~/ui/header/useRouteAppHeader';
import { lazyComponent } from '~/ui/lazyComponent';
import { LoadState } from '~/ui/load/LoadState';
import { StatusPanel } from '~/ui/StatusPanel';
import { LazyPart } from '~/ui/load/LazyPart';
import { ChatList } from '../list/ChatList';
import '../page/ChatFrame.css';
import { ConversationSkeleton } from '../page/ConversationSkeleton';
import { useConversationEnd } from '../page/useConversationEnd';
import { SharePreviewFooter } from './SharePreviewFooter';
import { useLeaveShare } from './useLeaveShare';
import { useSharedRounds } from './useSharedRounds';

const CitationSheet = lazyComponent(() =>
  import('~/chat/render/text/sources/CitationSheet').then((m) => m.CitationSheet),
);

const closeCitation = () => appStore.dispatch(a2aActions.setShowPopData({ isShowPop: false }));

/** Rounds that somebody has shared by a link: for everybody to read, and for the application's users to go on with. */
export function SharePreviewPage() {
  const { t } = useTranslation();
  const list = useRef<HTMLDivElement>(null);
  const shareId = getUrlParams(useLocation().search.slice(1)).wxShareId?.trim() ?? '';
  const rounds = useSelector(({ a2a }: ConversationState) => a2a.qaList);
  const noteId = useSelector(({ a2a }: ConversationState) => a2a.artifactsObj.noteId);
  const isCitationOpen = useSelector(({ a2a }: ConversationState) => a2a.popSuggestData.isShowPop);
  const { load, isInvalid, loadEarlier } = useSharedRounds(shareId);
  const shared = load.data;
  useConversationEnd();
  const header = { title: t('shareTo'), onBack: useLeaveShare() };
  const { showRouteAppHeader } = useRouteAppHeader(header);

  return (
    <ShareAllowedContext value={false}>
      <ResourceRepoProvider currentContextId={shared?.contextId} hideFileShare>
        <div className="chat-index-container">
          {showRouteAppHeader && <RouteAppHeader {...header} />}
          <div ref={list} className="chat-list-container">
            {isInvalid && <StatusPanel role="alert" title={t('share.invalidLink')} />}
            {shared ? (
              <ChatList
                data={rounds}
                chatListContainerRef={list}
                loadEarlier={loadEarlier}
                opensAtStart
                readOnly
              />
            ) : (
              !isInvalid && (
                <LoadState of={load} placeholder={<ConversationSkeleton isClientRecord={false} />} />
              )
            )}
          </div>
          {!isInvalid && <SharePreviewFooter shareId={shareId} shared={shared} />}
          <ArtifactsList noteId={noteId} />
          <LazyPart onClose={closeCitation}>{isCitationOpen && <CitationSheet />}</LazyPart>
        </div>
      </ResourceRepoProvider>
    </ShareAllowedContext>
  );
}
