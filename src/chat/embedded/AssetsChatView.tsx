/*
 * Joins an expert's conversation, its guide and its message box into one view, used as a page or
 * inside a sheet. The setting says what questions are about, useEmbeddedChat keeps the rounds
 * under a storage key, and both the message box and requests from elsewhere send through the same
 * chat.send. An empty conversation may show the guide, whose questions go into the message box;
 * the first round replaces it with the list. Flags from the shared store open citations and the
 * choice of rounds to share, but only in the active view.
 */
import { useEffect, useLayoutEffect, useMemo, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { useSearchParams } from 'react-router';
import { isFloatingAssistant } from '~/app/host/isFloatingAssistant';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import { AssetsChatInput } from '~/chat/composer/bar/AssetsChatInput';
import type { QuestionInputBarHandle } from '~/chat/composer/bar/QuestionInputBarProps';
import expertAvatar from '~/chat/composer/pickers/experts/expertAvatar.svg';
import { ShareAllowedContext } from '~/chat/engine/item/answerContexts';
import { listScroll } from '~/chat/engine/item/listScroll';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { selectStockDetail } from '~/chat/engine/store/assetsSlice';
import { ArtifactsList } from '~/chat/render/steps/ArtifactsList';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { AssetsChatGuide } from './AssetsChatGuide';
import { AssetsChatRow } from './AssetsChatRow';
import './AssetsChatView.css';
import type { EmbeddedConversation } from './conversation/AssetsChatItem';
import type { QuestionSetting, StockContext } from './conversation/embeddedQuestion';
import { sourceInfo, type EmbeddedSource } from './conversation/embeddedSources';
import { useEmbeddedChat } from './conversation/useEmbeddedChat';
import { buildExpertGuide } from './expertGuide';
import { buildMeetingChatGuide, type MeetingGuideContext } from './meeting/buildMeetingChatGuide';
import { applyMeetingPromptContext } from './meeting/meetingPromptContext';
import { useMeetingExpert } from './meeting/useMeetingExpert';
import { useChatRequests } from './useChatRequests';

/**
 * The citation sheet and the sharing parts are fetched when first rendered, so opening a chat
 * doesn't wait for them.
 */
const CitationSheet = lazyComponent(() =>
  import('~/chat/render/text/sources/CitationSheet').then((m) => m.CitationSheet),
);
const EmbeddedShareHeader = lazyComponent(() =>
  import('./EmbeddedSharing').then((m) => m.EmbeddedShareHeader),
);
const EmbeddedShareDock = lazyComponent(() => import('./EmbeddedSharing').then((m) => m.EmbeddedShareDock));

export interface AssetsChatViewProps extends Pick<QuestionSetting, 'prepareQuestion' | 'canSend'> {
  source: EmbeddedSource;
  /**
   * Besides the tracked event, this decides whether the guide shows and whether useChatRequests
   * treats the view as a route.
   */
  mode?: 'route' | 'sheet';
  /** The name of the message box, where the source doesn't tell one from another. */
  boxName?: string;
  /** Only an active view has its message box, and takes drafts and questions from other screens. */
  isActive?: boolean;
  /** The security of an assistant that floats over its page; else the one whose page is open. */
  stockDetailOverride?: StockContext | null;
  /** For a conversation that the caller keeps; another one takes its place. */
  initialConversation?: EmbeddedConversation;
  onConversationChange?: (conversation: EmbeddedConversation) => void;
  /** The meeting screen that the chat belongs to. */
  guideContext?: MeetingGuideContext;
}

/** What the questions of a chat are about, and whom they go to. */
function useSetting(props: AssetsChatViewProps, expertName?: string): QuestionSetting {
  const { source, stockDetailOverride, canSend } = props;
  const openStock = useSelector(selectStockDetail);
  // Null counts like undefined here, so a page that found no security in its query falls back to
  // the one in the store.
  const stock = stockDetailOverride ?? openStock;
  // A caller's own function replaces the meeting one instead of running in addition to it.
  const prepareQuestion =
    props.prepareQuestion ?? (source === 'meeting' ? applyMeetingPromptContext : undefined);
  // Keeps the object's identity until one of its parts changes. A caller that passes a new
  // prepareQuestion or canSend on each render defeats this.
  return useMemo(
    () => ({ stock, expertName, prepareQuestion, canSend }),
    [stock, expertName, prepareQuestion, canSend],
  );
}

function useGuide(source: EmbeddedSource, context?: MeetingGuideContext) {
  // Read before the early return, since hooks must run in the same order on every render, even for
  // sources that don't need the query.
  const [query] = useSearchParams();
  if (source !== 'meeting') return buildExpertGuide(source);
  // An explicit context wins over the address. A scope that is missing or empty in the query
  // becomes 'mine'.
  return buildMeetingChatGuide(context ?? { scope: query.get('meetingScope') || 'mine' });
}

/** A chat with one expert, for the screens of markets and meetings. */
export function AssetsChatView(props: AssetsChatViewProps) {
  const { source, mode = 'route', isActive = true, stockDetailOverride } = props;
  const { t } = useTranslation();
  const box = useRef<HTMLDivElement>(null);
  const list = useRef<HTMLDivElement>(null);
  // Null while the view is inactive, because the message box is then unmounted; hence the optional
  // call when a guide question is tapped.
  const input = useRef<QuestionInputBarHandle>(null);
  const isFloating = isFloatingAssistant();
  const isMeeting = source === 'meeting';
  // The hook is called for every source and told by the flag whether it is needed, as a
  // conditional call would break the order of hooks. Until an expert arrives, the label and icon
  // below use their fallbacks.
  const expert = useMeetingExpert(isMeeting);
  const guide = useGuide(source, props.guideContext);
  const { titleKey, ghostHintKey } = sourceInfo(source);

  // Over the page of a security the assistant has a conversation for each.
  const code = stockDetailOverride?.zoltCode.trim().toUpperCase() || 'unknown';
  // Trimming and upper case make spellings of one code share a conversation: ' 600519.sh ' gives
  // 'stock-detail:600519.SH'. Without a code the key ends in 'unknown'. Outside the floating
  // assistant the source alone is the key, so all securities share one conversation there. The key
  // also names the message box unless boxName is given.
  const storageKey = isFloating && source === 'stock-detail' ? `${source}:${code}` : source;
  const { chat, contextId, events, qas, isSending } = useEmbeddedChat({
    source,
    storageKey,
    setting: useSetting(props, expert?.canonicalName),
    initialConversation: props.initialConversation,
    onConversationChange: props.onConversationChange,
  });
  useChatRequests({ isActive, isRoute: mode === 'route', input, send: chat.send });
  const noteId = useSelector(({ a2a }: ConversationState) => a2a.artifactsObj.noteId);
  const isCitationOpen = useSelector(({ a2a }: ConversationState) => a2a.popSuggestData.isShowPop);
  const isChoosing = useSelector(({ a2a }: ConversationState) => a2a.isShareFlag);
  // The share flag lives in the store, where every mounted view sees it, so isActive keeps the
  // header and dock to the view in sight. During sharing the message box is only hidden and stays
  // mounted, whereas an inactive view drops it.
  const isSharing = isFloating && isActive && isChoosing;

  useEffect(() => trackEvent('assets.ai-expert.enter', { source, mode }), [source, mode]);
  const count = qas.length;
  // Jumps to the end when the number of rounds changes, before the browser paints, so the new
  // question doesn't first appear out of sight. A growing answer leaves the count alone and is
  // handled by the effect below.
  useLayoutEffect(() => {
    if (box.current && count > 0) listScroll(box.current).toEnd();
  }, [count]);
  // A boolean rather than the count, so following starts when the list appears and isn't set up
  // again with each question. What follow returns goes to React as the effect's cleanup.
  const hasList = count > 0;
  useEffect(() => {
    if (hasList && box.current && list.current) return listScroll(box.current).follow(list.current);
    return undefined;
  }, [hasList]);

  // An empty conversation on an ordinary page shows no guide, except for hot topics; sheets and
  // the floating assistant show it for any source.
  const hasGuide = !hasList && (mode === 'sheet' || isFloating || source === 'hot-topics');
  return (
    <ShareAllowedContext value={isFloating}>
      <div className="orvex-assets-chat-view">
        <LazyPart>{isSharing && <EmbeddedShareHeader qas={qas} />}</LazyPart>
        <div ref={box} className="orvex-assets-chat">
          {hasGuide && (
            <AssetsChatGuide guide={guide} onPrompt={(question) => input.current?.externalInput(question)} />
          )}
          {hasList && (
            <div ref={list} className="orvex-assets-chat__list chat-list">
              {qas.map((item, position) => (
                <AssetsChatRow
                  key={item.taskId}
                  item={item}
                  position={position}
                  isLast={position === count - 1}
                  events={events}
                />
              ))}
            </div>
          )}
        </div>
        {isActive && (
          <div className="orvex-assets-chat__input-bar" hidden={isSharing}>
            <AssetsChatInput
              ref={input}
              keptAs={props.boxName ?? storageKey}
              expertLabel={expert?.name ?? t(isMeeting ? 'FinancialExpertModeLoading' : titleKey)}
              expertIcon={expert?.icon || expertAvatar}
              inputPlaceholder={t(isMeeting ? 'meeting.chat.followupPlaceholder' : ghostHintKey)}
              globalLoading={isSending}
              onSend={(question) => chat.send(question)}
            />
          </div>
        )}
        <LazyPart>
          {isSharing && <EmbeddedShareDock listRef={box} qas={qas} contextId={contextId} />}
        </LazyPart>
        {isActive && <ArtifactsList noteId={noteId} />}
        <LazyPart>{isActive && isCitationOpen && <CitationSheet />}</LazyPart>
      </div>
    </ShareAllowedContext>
  );
}
