import { useCallback, useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import { useNavigate } from 'react-router';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import type { PersonalAssistant } from '~/chat/engine/protocol/AgentDescriptor';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { ChatFileParseWatcher } from '~/files/ChatFileParseWatcher';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { Announcements } from '../announcements/Announcements';
import { openChatWith } from '../header/openChatWith';
import { ArtifactsList } from '~/chat/render/steps/ArtifactsList';
import type { ChatPageState } from './useChatPage';

const CitationSheet = lazyComponent(() =>
  import('~/chat/render/text/sources/CitationSheet').then((m) => m.CitationSheet),
);
const SessionDrawer = lazyComponent(() =>
  import('~/chat/history/SessionDrawer').then((m) => m.SessionDrawer),
);
const PointsDialog = lazyComponent(() => import('../points/PointsDialog').then((m) => m.PointsDialog));

const closeNote = () => appStore.dispatch(a2aActions.setArtifactsObj({ noteId: '', isShow: false }));

const closeCitation = () => appStore.dispatch(a2aActions.setShowPopData({ isShowPop: false }));
const closePoints = () => appStore.dispatch(a2aActions.setShowRechargeDialog(false));

/** Earlier conversations. Opened once, the drawer keeps its lists for the next time. */
function Drawer({ page: { drawer, place, readAloud } }: { page: ChatPageState }) {
  const navigate = useNavigate();
  const [wasOpened, setWasOpened] = useState(false);
  if (drawer.isOpen && !wasOpened) setWasOpened(true);
  const presentId = place.personIds?.relationshipId ?? '';
  const { stop } = readAloud;
  const talkTo = useCallback(
    (partner: PersonalAssistant | null) => {
      if (String(partner?.relationshipId ?? '') === presentId) return;
      stop();
      openChatWith(partner, navigate);
    },
    [presentId, stop, navigate],
  );
  const forget = () => {
    drawer.setIsOpen(false);
    setWasOpened(false);
  };
  return (
    <LazyPart onClose={forget}>
      {wasOpened && (
        <SessionDrawer visible={drawer.isOpen} setVisible={drawer.setIsOpen} onAssistantSelect={talkTo} />
      )}
    </LazyPart>
  );
}

/** What opens over the conversation. */
export function ChatLayers({ page }: { page: ChatPageState }) {
  const { guide, isBusy } = page;
  const noteId = useSelector(({ a2a }: ConversationState) => a2a.artifactsObj.noteId);
  const isAnswering = useSelector(({ a2a }: ConversationState) => a2a.chatLoading);
  const isCitationOpen = useSelector(({ a2a }: ConversationState) => a2a.popSuggestData.isShowPop);
  const isPointsOpen = useSelector(({ a2a }: ConversationState) => a2a.showRechargeDialog);

  // A note belongs to the moment at which it was opened.
  useEffect(() => () => void (appStore.getState().a2a.artifactsObj.noteId && closeNote()), [isAnswering]);

  return (
    <>
      <ArtifactsList noteId={noteId} />
      <LazyPart onClose={closeCitation}>{isCitationOpen && <CitationSheet />}</LazyPart>
      <LazyPart onClose={closePoints}>{isPointsOpen && <PointsDialog page={page} />}</LazyPart>
      <Drawer page={page} />
      <Announcements isBusy={isBusy} />
      <ChatFileParseWatcher />
      {guide.popups}
    </>
  );
}
