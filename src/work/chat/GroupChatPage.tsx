import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate } from 'react-router';
import { newId } from '~/app/base/records/dataHelpers';
import { useLatest } from '~/app/net/useLatest';
import { useRestingRows } from '~/chat/engine/item/useRestingRows';
import { useWorkSocket } from '../data/live/useWorkSocket';
import type { GroupChatMessage, WorkProject } from '../data/records/WorkRecords';
import type { AsyncResourceState } from '../data/requests/useAsyncResource';
import { workApi } from '../data/requests/workApi';
import { isMissing } from '../data/requests/workRequest';
import { useWorkNavigation } from '../data/scope/useWorkNavigation';
import { chatPath, projectPath, projectScopeKey, useWorkBlocked } from '../data/scope/workScope';
import { errorText } from '../frame/errorText';
import { MoreButton } from '../frame/MoreButton';
import { WorkStateGate } from '../frame/WorkStateGate';
import { WorkFilePreview } from '../files/WorkFilePreview';
import { useClarifications } from './clarify/useClarifications';
import { ChatToolbar } from './ChatToolbar';
import { type ComposedMessage, WorkUnifiedComposer } from './composer/WorkUnifiedComposer';
import './GroupChatPage.css';
import { useMessageHistory } from './history/useMessageHistory';
import { useMessageLocation } from './history/useMessageLocation';
import { type AgentPlace, ChatMessage, type SeenFile } from './messages/ChatMessage';
import { EmptyConversation } from './messages/EmptyConversation';
import type { MessageAction } from './messages/messageActions';
import { useMessageBlocks } from './messages/useMessageBlocks';
import { messageParts } from './messages/messageParts';
import { OpenQuestions } from './messages/OpenQuestions';
import { RoleSuggestions } from './messages/RoleSuggestions';
import { TodoStatuses } from './messages/TodoStatuses';
import { processingText } from './processingText';
import { useChatRecords } from './useChatRecords';
import { useChatScroll } from './useChatScroll';
import { useNextStep } from './useNextStep';
import { useReadMarking } from './useReadMarking';
import '../frame/workScreens.css';

interface GroupChatPageProps {
  projectId: string;
  chatId: string;
  projectName?: string;
  /** Of the screen around it. */
  projectResource?: AsyncResourceState<WorkProject>;
  /** The user's kind of work, from which suggestions come. */
  guideRole?: string;
  /** A project is to come out of the conversation. */
  guide?: boolean;
  detailMode?: boolean;
  /** The chat is new. */
  creationMode?: boolean;
  onEnterProject?: (chatId?: string) => unknown;
  onProjectCard?: () => void;
  /** The chat was deleted, or is closed to the user. */
  onMissing?: () => void;
}

const nothing: never[] = [];

/** The conversation between the user and the team, live. */
export function GroupChatPage({
  projectId,
  chatId,
  projectName,
  projectResource,
  guideRole = '',
  guide = false,
  detailMode = false,
  creationMode = false,
  onEnterProject,
  onProjectCard,
  onMissing,
}: GroupChatPageProps) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const { open } = useWorkNavigation();
  const latest = useLatest();
  const { pathname, search, key: visit, state: routeState } = useLocation();
  const messageId = new URLSearchParams(search).get('messageId') ?? '';
  const list = useRef<HTMLDivElement>(null);
  const content = useRef<HTMLDivElement>(null);
  /** A suggestion stays until its message is seen: tapped again, it is still one message. */
  const suggestionIds = useRef<Record<string, string>>({});
  const [tip, setTip] = useState('');
  const [isBusy, setIsBusy] = useState(false);
  const [retryKey, setRetryKey] = useState(0);
  const [seen, setSeen] = useState<SeenFile>();

  const { latestPage, ledger, pending, members, memberNames, faces, todoStatuses, refresh } = useChatRecords(
    projectId,
    chatId,
    projectResource,
  );
  const history = useMessageHistory(projectId, chatId, latestPage);
  const around = useMessageLocation(chatId, messageId, visit);
  const shownAround = messageId && around.location.status === 'ready' ? around.location.shown : undefined;
  const listed: readonly GroupChatMessage[] = messageId ? (shownAround?.items ?? nothing) : history.messages;

  const clarifications = useClarifications({
    projectId,
    chatId,
    messages: listed,
    pending: pending.data?.items ?? nothing,
    ledger: ledger.data,
    refresh,
  });
  const connection = useWorkSocket(projectId, refresh, { retryKey, onEvent: clarifications.onEvent });

  const { messages } = clarifications;
  const projectCard = messages.find(({ kind }) => kind === 'project_card');
  const activeTask = projectCard ? undefined : clarifications.activeTask;
  // What an earlier visit has loaded is there at once.
  const isThere = messageId ? !!shownAround : !!latestPage.data || listed.length > 0;
  const scroll = useChatScroll({
    list,
    content,
    scopeKey: projectScopeKey(projectId, `scroll:chat:${chatId}`),
    isShown: isThere,
    target: messageId,
    visit: `${visit} ${shownAround?.revision ?? 0}`,
    rows: listed,
    asked: { inputId: activeTask?.inputId, focusKey: clarifications.session.focusKey },
  });
  const blocks = useMessageBlocks(messages);
  useRestingRows(list, content, 'orvex-work-message-block', blocks);
  const isBlocked = useWorkBlocked();
  useReadMarking({
    projectId,
    chatId,
    list,
    isEnabled: !!latestPage.data && !guide && !creationMode && !messageId && !isBlocked,
  });

  const hasCard = !!projectCard;
  const tellOfCard = useEffectEvent(() => onProjectCard?.());
  // Told once, whatever the screen around it hands in next.
  useEffect(() => {
    if (hasCard) tellOfCard();
  }, [hasCard]);

  const isGone = isMissing(latestPage.error);
  const tellOfLoss = useEffectEvent(() => onMissing?.());
  useEffect(() => {
    if (isGone) tellOfLoss();
  }, [isGone]);

  /** Says above the message box what went wrong. */
  const attempt = async (action: () => unknown) => {
    setTip('');
    try {
      await action();
    } catch (error) {
      if (!(error instanceof DOMException)) setTip(errorText(error));
    }
  };
  /** One thing at a time. */
  const run = async (action: () => Promise<unknown>) => {
    if (isBusy) return;
    setIsBusy(true);
    await attempt(action);
    setIsBusy(false);
  };
  const backToLatest = () => {
    const query = new URLSearchParams(search);
    query.delete('messageId');
    scroll.forgetPlace();
    void latestPage.refresh();
    void navigate({ pathname, search: String(query) }, { replace: true, state: routeState as unknown });
  };
  const showNewest = async () => {
    if (messageId) return backToLatest();
    await latestPage.refresh();
    return scroll.toEnd();
  };
  const send = async ({ files, draft }: ComposedMessage) => {
    const { messageText: text, clientMsgId } = draft.submission;
    const isHere = latest('send');
    await workApi.send(chatId, { text, files, clientMsgId });
    // Who has gone on meanwhile stays where he is.
    if (isHere()) void showNewest();
  };
  const takeNextStep = useNextStep(projectId, chatId);
  const goOnWith = (prompt: string) =>
    run(async () => {
      const isHere = latest('step');
      const created = await takeNextStep(prompt);
      if (!created || !isHere()) return undefined;
      if (onEnterProject) return onEnterProject(created.chatId);
      return open(chatPath(projectId, created.chatId), { native: created.isConfirmed });
    });
  const openAgent = useCallback(
    ({ agentId, contextId, name }: AgentPlace) => {
      const place = [agentId, contextId].map(encodeURIComponent).join('/');
      void navigate(`${chatPath(projectId, chatId)}/agent/${place}`, { state: { agentName: name } });
    },
    [navigate, projectId, chatId],
  );

  const act = (kind: MessageAction['id'], task_id: string) =>
    run(async () => {
      await workApi.action({ kind, project_id: projectId, task_id, payload: {} });
      refresh();
    });
  const parts = {
    clarifications,
    activeTask,
    isBusy,
    todoStatuses,
    onEnterProject: () => void (onEnterProject ? onEnterProject() : open(projectPath(projectId))),
    onNextStep: (prompt: string) => void goOnWith(prompt),
    onAction: (kind: MessageAction['id'], taskId: string) => void act(kind, taskId),
    onLocate: scroll.toMessage,
  };
  const working = processingText(ledger.data, members.data, t);
  const isEmpty = !messages.length && !activeTask && !working;
  const hasAsked = messages.some(({ sender }) => sender?.type === 'user');
  const { location } = around;
  const source = messageId
    ? {
        loading: location.status === 'loading',
        data: shownAround ?? null,
        error: location.status === 'failed' ? location.error : null,
        refresh: around.retry,
      }
    : { ...latestPage, data: isThere || null };
  const older = messageId
    ? {
        isThere: shownAround?.older != null,
        isLoading: around.isLoading,
        load: () => around.load('older', scroll.holdPlace),
      }
    : {
        isThere: history.hasOlder,
        isLoading: history.isLoading,
        load: () => history.loadOlder(scroll.holdPlace),
      };

  return (
    <div className="orvex-work-chat">
      <ChatToolbar
        connection={creationMode ? undefined : connection}
        onReconnect={() => setRetryKey(retryKey + 1)}
        location={
          messageId ? { isLoading: source.loading, isMoved: (shownAround?.revision ?? 1) > 1 } : undefined
        }
        onBackToLatest={backToLatest}
      />
      <div ref={list} className="orvex-work-chat-list" role="region" aria-label={projectName}>
        <WorkStateGate state={source} failed={messageId ? t('work.locationUnavailable') : undefined}>
          <div ref={content}>
            {older.isThere && (
              <MoreButton
                label={t('work.loadOlderMessages')}
                isLoading={older.isLoading}
                onClick={() => void attempt(older.load)}
              />
            )}
            <TodoStatuses value={todoStatuses}>
              {blocks.map(([number, block]) => (
                <div key={number} className="orvex-work-message-block">
                  {block.map((message) => (
                    <ChatMessage
                      key={message.id}
                      message={message}
                      projectId={projectId}
                      isLocated={scroll.located === message.id}
                      isDetailed={detailMode}
                      hasHead={detailMode || creationMode}
                      memberNames={memberNames}
                      face={faces.get(message.sender?.id ?? '') ?? faces.get(message.sender?.name ?? '')}
                      onPreview={setSeen}
                      onOpenAgent={openAgent}
                    >
                      {messageParts(message, parts)}
                    </ChatMessage>
                  ))}
                </div>
              ))}
            </TodoStatuses>
            {!projectCard && <OpenQuestions clarifications={clarifications} activeTask={activeTask} />}
            {isEmpty &&
              (creationMode ? (
                !isBusy && <EmptyConversation />
              ) : (
                <p className="orvex-work-hint">{t('work.noMessages')}</p>
              ))}
            {shownAround?.newer != null && (
              <MoreButton
                label={t('work.loadNewerMessages')}
                isLoading={around.isLoading}
                onClick={() => void attempt(() => around.load('newer', () => undefined))}
              />
            )}
            {working && (
              <p className="orvex-work-chat-working" role="status">
                {working}
              </p>
            )}
          </div>
        </WorkStateGate>
      </div>
      {isThere && !scroll.isAtEnd && (
        <button
          type="button"
          className="orvex-work-chat-down"
          aria-label={t('work.backToLatest')}
          onPointerDown={(event) => event.preventDefault()}
          onClick={() => (messageId ? backToLatest() : scroll.toEnd())}
        >
          ↓
        </button>
      )}
      {guide && guideRole && isThere && !hasAsked && !hasCard && (
        <RoleSuggestions
          role={guideRole}
          disabled={isBusy}
          onChoose={(prompt) =>
            void run(async () => {
              const clientMsgId = (suggestionIds.current[prompt] ??= newId());
              await workApi.send(chatId, { text: prompt, clientMsgId });
              await showNewest();
            })
          }
        />
      )}
      {tip && (
        <p className="orvex-work-tip" role="alert">
          {tip}
        </p>
      )}
      {seen && <WorkFilePreview file={seen} onClose={() => setSeen(undefined)} />}
      {!hasCard && (
        <WorkUnifiedComposer
          key={chatId}
          projectId={projectId}
          project={guide ? undefined : projectResource}
          draftKey={`chat:${chatId}`}
          placeholder={t('work.messagePlaceholder')}
          inlineTags={!guide}
          autoFocus={creationMode}
          hidden={!!activeTask}
          disabled={isBusy || !!activeTask}
          onBusyChange={setIsBusy}
          onSend={send}
        />
      )}
    </div>
  );
}
