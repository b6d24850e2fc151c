import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { QuestionInputBar } from '~/chat/composer/bar/QuestionInputBar';
import type { QuestionInputBarHandle } from '~/chat/composer/bar/QuestionInputBarProps';
import type { ProjectScope } from '~/chat/composer/pickers/ProjectScope';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { EMPTY_CHAT_DOC } from '~/chat/engine/store/A2AState';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { getSendSkills } from '~/chat/session/sessionModes';
import { ChatFileParseWatcher } from '~/files/ChatFileParseWatcher';
import type { SentFile } from '../../data/composer/toMessageFiles';
import type { WorkProject } from '../../data/records/WorkRecords';
import type { AsyncResourceState } from '../../data/requests/useAsyncResource';
import { currentWorkIdentity } from '../../data/requests/workIdentity';
import {
  projectScopeKey,
  readScope,
  setScopeValue,
  useScopedState,
  useWorkScope,
} from '../../data/scope/workScope';
import { errorText } from '../../frame/errorText';
import { borrowChatStore } from './borrowChatStore';
import {
  restoreChatDoc,
  submissionOf,
  type WorkComposerDraft,
  type WorkComposerSubmission,
} from './ComposerDraft';
import { prepareMessage } from './prepareMessage';
import { useProjectScope } from './useProjectScope';
import './WorkUnifiedComposer.css';
import '../../frame/workScreens.css';

export interface ComposedMessage {
  /** As the user has typed it. */
  text: string;
  files: SentFile[];
  draft: WorkComposerDraft & { submission: WorkComposerSubmission };
}

export interface WorkComposerProps {
  projectId: string;
  /** Each place has a draft of its own. */
  draftKey?: string;
  /** Resolves when the message is there. */
  onSend: (message: ComposedMessage) => Promise<unknown>;
  placeholder?: string;
  disabled?: boolean;
  /** It gives way to something else, and keeps what is in it. */
  hidden?: boolean;
  onBusyChange?: (isBusy: boolean) => void;
  autoFocus?: boolean;
}

interface ComposerProps extends WorkComposerProps {
  scope: ProjectScope | null;
  primaryExpertId?: string;
}

function Composer({
  projectId,
  draftKey = 'project',
  onSend,
  placeholder,
  disabled = false,
  hidden = false,
  onBusyChange,
  autoFocus = false,
  scope,
  primaryExpertId,
}: ComposerProps) {
  const { t } = useTranslation();
  const map = useWorkScope();
  const key = projectScopeKey(projectId, `draft:${draftKey}`);
  const [pending, setPending] = useScopedState<WorkComposerSubmission | undefined>(
    projectScopeKey(projectId, `pending:${draftKey}`),
    undefined,
  );
  const bar = useRef<QuestionInputBarHandle>(null);
  const text = useRef(readScope<WorkComposerDraft>(map, key)?.text ?? '');
  const [isReady, setIsReady] = useState(false);
  const [error, setError] = useState(() => readScope<WorkComposerDraft>(map, key)?.error ?? '');
  const chatDoc = useSelector(({ a2a }: ConversationState) => a2a.chatDoc);
  const isBusy = !!pending;

  const snapshot = () => {
    const { a2a } = appStore.getState();
    return {
      ...readScope<WorkComposerDraft>(map, key),
      text: text.current,
      chatDoc: a2a.chatDoc,
      primaryExpertId,
      skills: scope ? [] : getSendSkills(a2a),
      stocks: scope ? [] : a2a.selectedSecurities,
    };
  };
  const keep = () => void map.set(key, { ...snapshot(), error: '' });

  const open = useEffectEvent(() => {
    const draft = readScope<WorkComposerDraft>(map, key);
    return borrowChatStore({
      chatDoc: restoreChatDoc(draft?.chatDoc) ?? EMPTY_CHAT_DOC,
      selectedSkills: draft?.skills ?? [],
      selectedSecurities: draft?.stocks ?? [],
    });
  });
  const leave = useEffectEvent(() => {
    const { a2a } = appStore.getState();
    if (map.has(key) || text.current || a2a.chatDoc.files?.length) map.set(key, snapshot());
  });
  useEffect(() => {
    const giveBack = open();
    setIsReady(true);
    return () => {
      leave();
      giveBack();
    };
  }, []);

  const fill = useEffectEvent(() => {
    if (text.current || autoFocus) bar.current?.externalInput(text.current, { focus: autoFocus });
  });
  useEffect(() => {
    if (isReady) fill();
  }, [isReady]);

  // A message may have been on its way since an earlier visit.
  const settle = useEffectEvent(() => {
    const draft = readScope<WorkComposerDraft>(map, key);
    setError(draft?.error ?? '');
    if (draft) return;
    text.current = '';
    bar.current?.externalInput('', { focus: false });
    appStore.dispatch(a2aActions.clearChatDoc());
  });
  const wasBusy = useRef(isBusy);
  useEffect(() => {
    if (wasBusy.current && !isBusy) settle();
    wasBusy.current = isBusy;
  }, [isBusy]);

  const search = async (typed: string): Promise<boolean> => {
    if (disabled || isBusy) return false;
    const identity = currentWorkIdentity();
    text.current = typed;
    const draft = snapshot();
    let submission: WorkComposerSubmission | undefined;
    try {
      const { messageText, files } = prepareMessage(draft, scope);
      submission = submissionOf(draft, files, messageText);
      const sent = { ...draft, submission, error: '' };
      setError('');
      setScopeValue(map, key, sent);
      setPending(submission);
      onBusyChange?.(true);
      await onSend({ text: typed, files, draft: sent });
      const isOwn = readScope<WorkComposerDraft>(map, key)?.submission === submission;
      if (isOwn && !identity.signal.aborted) setScopeValue(map, key, undefined);
      return true;
    } catch (failure) {
      if (identity.signal.aborted) return false;
      const words = errorText(failure, t('work.sendFailed'));
      map.set(key, { ...draft, ...(submission && { submission }), error: words });
      setError(words);
      return false;
    } finally {
      if (submission) {
        setPending(undefined);
        onBusyChange?.(false);
      }
    }
  };

  return (
    <div className="orvex-work-unified-composer" hidden={hidden}>
      {error && error !== scope?.error && (
        <p className="orvex-work-tip" role="alert">
          {error}
        </p>
      )}
      {!!scope?.error && !scope.loading && (
        <p className="orvex-work-tip" role="alert">
          {String(scope.error)}{' '}
          <button type="button" className="orvex-work-composer-retry" onClick={scope.onRetry}>
            {t('work.loadRetry')}
          </button>
        </p>
      )}
      {isReady && (
        <>
          <ChatFileParseWatcher />
          <QuestionInputBar
            ref={bar}
            chatDoc={chatDoc}
            fileParseLoading={chatDoc.loading || chatDoc.isUpDataing}
            globalLoading={isBusy || disabled}
            projectScope={scope}
            hideModeToggle
            inlineSuggestions
            inlineTags={!!scope}
            orderedBody={!!scope}
            placeholderOverride={placeholder ?? t('work.composePlaceholder')}
            getSearchData={search}
            onValueChange={(value) => {
              // The bar tells of its own emptying, too, while the message is on its way.
              if (map.has(projectScopeKey(projectId, `pending:${draftKey}`)) || value === text.current)
                return;
              text.current = value;
              setError('');
              keep();
            }}
            showFileBoxButton
          />
        </>
      )}
    </div>
  );
}

function ProjectComposer(props: WorkComposerProps & { project: AsyncResourceState<WorkProject> }) {
  const { project, ...composer } = props;
  const { projectId, draftKey = 'project', disabled = false } = composer;
  const map = useWorkScope();
  const [primaryExpertId, setPrimaryExpertId] = useState(
    () => readScope<WorkComposerDraft>(map, projectScopeKey(projectId, `draft:${draftKey}`))?.primaryExpertId,
  );
  const scope = useProjectScope({
    projectId,
    project,
    primaryExpertId,
    isLocked: disabled,
    onPrimaryExpert: setPrimaryExpertId,
  });
  return <Composer {...composer} scope={scope} primaryExpertId={primaryExpertId} />;
}

/** Takes the messages of a project, or of a conversation out of which one is to come. */
export function WorkUnifiedComposer({
  project,
  ...composer
}: WorkComposerProps & { project?: AsyncResourceState<WorkProject> }) {
  return project ? (
    <ProjectComposer {...composer} project={project} />
  ) : (
    <Composer {...composer} scope={null} />
  );
}
