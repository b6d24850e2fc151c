import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate } from 'react-router';
import { Button } from '~/ui/controls/Button';
import { useWorkSocket } from '../data/live/useWorkSocket';
import { isInputRequestMessage, readClarifyInput } from '../data/records/messageRecords';
import { rolePrompts } from '../data/records/rolePrompts';
import type { GroupChatMessage, WorkProject } from '../data/records/WorkRecords';
import { type AsyncResourceState, useAsyncResource } from '../data/requests/useAsyncResource';
import { workApi } from '../data/requests/workApi';
import { useWorkNavigation } from '../data/scope/useWorkNavigation';
import { chatPath, projectPath, projectScopeKey, useWorkBlocked } from '../data/scope/workScope';
import { errorText } from '../frame/errorText';
import { WorkStateGate } from '../frame/WorkStateGate';
import { WorkFilePreview } from '../files/WorkFilePreview';
import { readClarifyReply } from './clarify/ClarifyTask';
import { useClarifications } from './clarify/useClarifications';
import { ChatToolbar } from './ChatToolbar';
import { type ComposedMessage, WorkUnifiedComposer } from './composer/WorkUnifiedComposer';
import './GroupChatPage.css';
import { useMessageHistory } from './history/useMessageHistory';
import { useMessageLocation } from './history/useMessageLocation';
import { type AgentPlace, ChatMessage, type SeenFile } from './messages/ChatMessage';
import { ClarifyPart, ClarifyReplyPart } from './messages/ClarifyPart';
import { EmptyConversation } from './messages/EmptyConversation';
import { messageActions } from './messages/messageActions';
import { ProjectCardMessage } from './messages/ProjectCardMessage';
import { processingText } from './processingText';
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
}: GroupChatPageProps) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const { open } = useWorkNavigation();
  const { pathname, search, key: visit, state: routeState } = useLocation();
  const messageId = new URLSearchParams(search).get('messageId') ?? '';
  const list = useRef<HTMLDivElement>(null);
  const content = useRef<HTMLDivElement>(null);
  const [tip, setTip] = useState('');
  const [isBusy, setIsBusy] = useState(false);
  const [retryKey, setRetryKey] = useState(0);
  const [seen, setSeen] = useState<SeenFile>();

  const latestPage = useAsyncResource(() => workApi.messages(chatId), [chatId]);
  const ledger = useAsyncResource(() => workApi.ledger(projectId, chatId), [projectId, chatId]);
  const pending = useAsyncResource(() => workApi.pending(projectId, chatId), [projectId, chatId]);
  const members = useAsyncResource(() => workApi.agents(projectId), [projectId]);
  const refreshAll = () => {
    void latestPage.refresh();
    void ledger.refresh();
    void pending.refresh();
    void projectResource?.refresh();
  };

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
    refresh: refreshAll,
  });
  const connection = useWorkSocket(projectId, refreshAll, { retryKey, onEvent: clarifications.onEvent });

  const { messages } = clarifications;
  const projectCard = messages.find(({ kind }) => kind === 'project_card');
  const activeTask = projectCard ? undefined : clarifications.activeTask;
  const isThere = messageId ? !!shownAround : !!latestPage.data;
  const scroll = useChatScroll({
    list,
    content,
    scopeKey: projectScopeKey(projectId, `scroll:chat:${chatId}`),
    isShown: isThere,
    target: messageId,
    visit: `${visit} ${shownAround?.revision ?? 0}`,
    rows: listed,
  });
  const isBlocked = useWorkBlocked();
  useReadMarking({
    projectId,
    chatId,
    list,
    isEnabled: isThere && !guide && !creationMode && !messageId && !isBlocked,
  });

  const hasCard = !!projectCard;
  const tellOfCard = useEffectEvent(() => onProjectCard?.());
  // Told once, whatever the screen around it hands in next.
  useEffect(() => {
    if (hasCard) tellOfCard();
  }, [hasCard]);

  /** One thing at a time, with what went wrong above the message box. */
  const run = async (action: () => Promise<unknown>) => {
    if (isBusy) return;
    setIsBusy(true);
    setTip('');
    try {
      await action();
    } catch (error) {
      if (!(error instanceof DOMException)) setTip(errorText(error));
    }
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
    await workApi.send(chatId, { text, files, clientMsgId });
    void showNewest();
  };
  const takeNextStep = useNextStep(projectId, chatId);
  const goOnWith = (prompt: string) =>
    run(async () => {
      const created = await takeNextStep(prompt);
      if (!created) return undefined;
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

  const inputIdOf = (message: GroupChatMessage) => readClarifyInput(message).inputId || message.id;
  /** Undefined for most messages, so that they needn't be drawn again. */
  const partsOf = (message: GroupChatMessage) => {
    if (message.kind === 'project_card') {
      return (
        <ProjectCardMessage
          message={message}
          isBusy={isBusy}
          onEnter={() => void (onEnterProject ? onEnterProject() : open(projectPath(projectId)))}
          onNextStep={(prompt) => void goOnWith(prompt)}
        />
      );
    }
    if (isInputRequestMessage(message)) {
      const inputId = inputIdOf(message);
      const task = clarifications.tasks.find((one) => one.inputId === inputId);
      return (
        task && <ClarifyPart task={task} clarifications={clarifications} isActive={task === activeTask} />
      );
    }
    if (message.kind === 'clarify_reply') {
      const reply = readClarifyReply(message);
      if (!reply) return undefined;
      const asked =
        message.sender?.type === 'user' &&
        messages.find((one) => isInputRequestMessage(one) && inputIdOf(one) === reply.inputId);
      return (
        <ClarifyReplyPart reply={reply} onLocate={asked ? () => scroll.toMessage(asked.id) : undefined} />
      );
    }
    const actions = messageActions(message);
    if (!actions.length) return undefined;
    return actions.map(({ id: kind, label }) => (
      <Button
        key={kind}
        isSmall
        disabled={isBusy}
        onClick={() =>
          void run(async () => {
            const task_id = message.task_id ?? '';
            await workApi.action({ kind, project_id: projectId, task_id, payload: {} });
            refreshAll();
          })
        }
      >
        {label}
      </Button>
    ));
  };

  const orphans = projectCard
    ? []
    : clarifications.tasks.filter(
        (task) =>
          !clarifications.completed[task.inputId] &&
          !messages.some((message) => message.id === task.messageId),
      );
  const working = processingText(ledger.data, members.data, t);
  const isEmpty = !messages.length && !activeTask && !working;
  const suggestions =
    guide && guideRole && !hasCard && isThere && !messages.some(({ sender }) => sender?.type === 'user')
      ? (Object.entries(rolePrompts).find(([role]) => role === guideRole)?.[1] ?? rolePrompts.other)
      : [];
  const { location } = around;
  const source = messageId
    ? {
        loading: location.status === 'loading',
        data: shownAround ?? null,
        error: location.status === 'failed' ? location.error : null,
        refresh: around.retry,
      }
    : latestPage;
  const loadOlder = () =>
    run(() => (messageId ? around.load('older', scroll.holdPlace) : history.loadOlder(scroll.holdPlace)));
  const hasOlder = messageId ? shownAround?.older != null : history.hasOlder;

  return (
    <div className="orvex-work-chat">
      <ChatToolbar
        connection={creationMode || guide ? undefined : connection}
        onReconnect={() => setRetryKey(retryKey + 1)}
        location={
          messageId ? { isLoading: source.loading, isMoved: (shownAround?.revision ?? 1) > 1 } : undefined
        }
        onBackToLatest={backToLatest}
      />
      <div ref={list} className="orvex-work-chat-list" aria-label={projectName}>
        <WorkStateGate state={source} failed={messageId ? t('work.locationUnavailable') : undefined}>
          <div ref={content} className={detailMode ? 'is-detail' : undefined}>
            {hasOlder && (
              <button
                type="button"
                className="orvex-work-chat-more"
                disabled={isBusy}
                onClick={() => void loadOlder()}
              >
                {t('work.loadOlderMessages')}
              </button>
            )}
            {messages.map((message) => (
              <ChatMessage
                key={message.id}
                message={message}
                projectId={projectId}
                isLocated={scroll.located === message.id}
                isDetailed={detailMode}
                onPreview={setSeen}
                onOpenAgent={openAgent}
              >
                {partsOf(message)}
              </ChatMessage>
            ))}
            {orphans.map((task) => (
              <article key={task.inputId} className="orvex-work-message orvex-work-clarify-orphan">
                <strong>{task.recipient || task.taskTitle || t('work.expert')}</strong>
                <ClarifyPart task={task} clarifications={clarifications} isActive={task === activeTask} />
              </article>
            ))}
            {isEmpty &&
              !guide &&
              (creationMode ? (
                <EmptyConversation />
              ) : (
                <p className="orvex-work-hint">{t('work.noMessages')}</p>
              ))}
            {shownAround?.newer != null && (
              <button
                type="button"
                className="orvex-work-chat-more"
                disabled={around.isLoading}
                onClick={() => void run(() => around.load('newer', () => undefined))}
              >
                {t('work.loadNewerMessages')}
              </button>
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
      {suggestions.length > 0 && (
        <section className="orvex-work-chat-suggestions" aria-label={t('work.recommended')}>
          <small>{t('work.recommended')}</small>
          {suggestions.map((prompt) => (
            <button
              type="button"
              key={prompt}
              className="orvex-work-suggestion"
              disabled={isBusy}
              onClick={() =>
                void run(async () => {
                  await workApi.send(chatId, { text: prompt });
                  await showNewest();
                })
              }
            >
              {prompt}
            </button>
          ))}
        </section>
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
          onSend={send}
        />
      )}
    </div>
  );
}
