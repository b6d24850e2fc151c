import { useEffect, useLayoutEffect, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import { AssetsChatInput } from '~/chat/composer/bar/AssetsChatInput';
import type { QuestionInputBarHandle } from '~/chat/composer/bar/QuestionInputBarProps';
import { ShareAllowedContext } from '~/chat/engine/item/answerContexts';
import type { A2AState } from '~/chat/engine/store/A2AState';
import { assetsActions, type AssetsState } from '~/chat/engine/store/assetsSlice';
import { ArtifactsList } from '~/chat/render/steps/ArtifactsList';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { AssetsChatGuide } from './AssetsChatGuide';
import { AssetsChatRow } from './AssetsChatRow';
import './AssetsChatView.css';
import type { StockContext } from './embeddedQuestion';
import { sourceInfo, type EmbeddedSource } from './embeddedSources';
import { useEmbeddedChat } from './useEmbeddedChat';

const CitationSheet = lazyComponent(() =>
  import('~/chat/render/text/sources/CitationSheet').then((m) => m.CitationSheet),
);

interface WithChats {
  a2a: A2AState;
  assets: AssetsState;
}

interface AssetsChatViewProps {
  source: Exclude<EmbeddedSource, 'meeting'>;
  mode?: 'route' | 'sheet';
  /** Only an active view takes drafts and questions from the screen around it. */
  isActive?: boolean;
  /** The security of an assistant that floats over the screen; else the one whose page is open. */
  stockDetailOverride?: StockContext | null;
}

/** A chat with one expert, for the screens of the market. */
export function AssetsChatView({
  source,
  mode = 'route',
  isActive = true,
  stockDetailOverride = null,
}: AssetsChatViewProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const list = useRef<HTMLDivElement>(null);
  const input = useRef<QuestionInputBarHandle>(null);
  const openStock = useSelector(({ assets }: WithChats) => assets.stockDetail);
  const stock = stockDetailOverride ?? openStock;
  const key = stockDetailOverride ? `${source}:${stock.zoltCode.trim().toUpperCase() || 'unknown'}` : source;
  const { chat, events, qas, isSending } = useEmbeddedChat(source, key, stock);
  const draft = useSelector(({ assets }: WithChats) => assets.inputDraft);
  const payload = useSelector(({ assets }: WithChats) => assets.chatLaunchPayload);
  const noteId = useSelector(({ a2a }: WithChats) => a2a.artifactsObj.noteId);
  const isCitationOpen = useSelector(({ a2a }: WithChats) => a2a.popSuggestData.isShowPop);
  const { titleKey, ghostHintKey } = sourceInfo(source);

  useEffect(() => trackEvent('assets.ai-expert.enter', { source, mode }), [source, mode]);
  useEffect(() => {
    if (!isActive || !draft?.value || !input.current) return;
    input.current.externalInput(draft.value);
    dispatch(assetsActions.consumeInputDraft());
  }, [isActive, draft, dispatch]);
  useEffect(() => {
    const ask = Object(payload).ask as unknown;
    if (!isActive || typeof ask !== 'string' || !ask) return;
    chat.send(ask);
    dispatch(assetsActions.consumeChatLaunchPayload());
  }, [isActive, payload, chat, dispatch]);
  useLayoutEffect(() => {
    if (list.current) list.current.scrollTop = list.current.scrollHeight;
  }, [qas]);

  return (
    <ShareAllowedContext value={false}>
      <div className="orvex-assets-chat-view">
        <div ref={list} className="orvex-assets-chat">
          {qas.length === 0 ? (
            <AssetsChatGuide
              source={source}
              onPrompt={(question) => input.current?.externalInput(question)}
            />
          ) : (
            <div className="orvex-assets-chat__list chat-list">
              {qas.map((item, position) => (
                <AssetsChatRow
                  key={item.taskId}
                  item={item}
                  position={position}
                  isLast={position === qas.length - 1}
                  events={events}
                />
              ))}
            </div>
          )}
        </div>
        {isActive && (
          <div className="orvex-assets-chat__input-bar">
            <AssetsChatInput
              ref={input}
              expertLabel={t(titleKey)}
              inputPlaceholder={t(ghostHintKey)}
              globalLoading={isSending}
              onSend={(question) => chat.send(question)}
            />
          </div>
        )}
        {isActive && <ArtifactsList noteId={noteId} />}
        <LazyPart>{isActive && isCitationOpen && <CitationSheet />}</LazyPart>
      </div>
    </ShareAllowedContext>
  );
}
