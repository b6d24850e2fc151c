import { type Ref, useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { QuestionInputBar } from '~/chat/composer/bar/QuestionInputBar';
import type { QuestionInputBarHandle } from '~/chat/composer/bar/QuestionInputBarProps';
import type { ProjectScope } from '~/chat/composer/pickers/ProjectScope';
import {
  selectActiveSubAgent,
  selectSelectedSecurities,
  selectSelectedSkills,
} from '~/chat/engine/store/a2aSelectors';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { EMPTY_CHAT_DOC } from '~/chat/engine/store/A2AState';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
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
import { borrowChatStore, readBelongings } from './borrowChatStore';
import {
  migrateComposerDraft,
  restoreChatDoc,
  submissionOf,
  type WorkComposerDraft,
  type WorkComposerSubmission,
} from './ComposerDraft';
import { followTags } from './followTags';
import { keepText, keptDraft } from './keptTexts';
import { prepareMessage } from './prepareMessage';
import { type ExpertChoice, useProjectScope } from './useProjectScope';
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
  /** Skills, securities and experts stand among the words, else as chips beside them. */
  inlineTags?: boolean;
  /** Gets what opens the choice of files, within the user's tap; it gives false when none can be chosen now. */
  documentPickerRef?: Ref<() => boolean>;
}

interface ComposerProps extends WorkComposerProps {
  scope: ProjectScope | null;
  choice?: ExpertChoice;
}

/** Why the last message didn't go, and what it would have been made of: once that changes, the words are out of date. */
interface Failure {
  words: string;
  inputs?: unknown[];
}

/** Always the same: while all is well a key draws nothing anew. */
const NO_FAILURE: Failure = { words: '' };

const draftName = (draftKey = 'project') => `draft:${draftKey}`;
const pendingName = (draftKey = 'project') => `pending:${draftKey}`;

function Composer({
  projectId,
  draftKey,
  onSend,
  placeholder,
  disabled = false,
  hidden = false,
  onBusyChange,
  autoFocus = false,
  inlineTags = false,
  documentPickerRef,
  scope,
  choice,
}: ComposerProps) {
  const { t } = useTranslation();
  const map = useWorkScope();
  const key = projectScopeKey(projectId, draftName(draftKey));
  const pendingKey = projectScopeKey(projectId, pendingName(draftKey));
  const [pending, setPending] = useScopedState<WorkComposerSubmission | undefined>(pendingKey, undefined);
  const bar = useRef<QuestionInputBarHandle>(null);
  const [opened] = useState(() => {
    const draft = readScope<WorkComposerDraft>(map, key) ?? keptDraft(key);
    return inlineTags ? migrateComposerDraft(draft) : draft;
  });
  const text = useRef(opened.text);
  const [isReady, setIsReady] = useState(false);
  const [failure, setFailure] = useState<Failure>(opened.error ? { words: opened.error } : NO_FAILURE);
  const chatDoc = useSelector(({ a2a }: ConversationState) => a2a.chatDoc);
  const inputs = [
    chatDoc,
    useSelector(selectSelectedSkills),
    useSelector(selectSelectedSecurities),
    useSelector(selectActiveSubAgent),
    choice,
    scope?.ready,
    scope?.skillLoading,
  ];
  const isOutdated = failure.inputs?.some((input, index) => input !== inputs[index]);
  const error = isOutdated ? '' : failure.words;
  const isBusy = !!pending;
  useImperativeHandle(
    documentPickerRef,
    () => () => !disabled && !isBusy && !!bar.current?.openDocumentPicker(),
    [disabled, isBusy],
  );

  const snapshot = () => {
    const { chatDoc: files, selectedSkills, selectedSecurities, ...partner } = readBelongings();
    return {
      submission: readScope<WorkComposerDraft>(map, key)?.submission,
      text: text.current,
      chatDoc: files,
      ...choice,
      ...(!inlineTags && { selectedSkills, selectedSecurities }),
      // In a project its members answer.
      ...(!scope && partner),
    };
  };

  const open = useEffectEvent(() => {
    const { selectedSkills, selectedSecurities } = opened;
    const files = restoreChatDoc(opened.chatDoc) ?? EMPTY_CHAT_DOC;
    if (opened.submission && !map.has(key)) map.set(key, opened);
    return borrowChatStore({ ...(scope ? { selectedSkills, selectedSecurities } : opened), chatDoc: files });
  });
  const leave = useEffectEvent(() => {
    const draft = snapshot();
    if (map.has(key) || draft.text || draft.chatDoc.files?.length) map.set(key, { ...draft, error });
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
    if (draft) {
      const words = draft.error ?? '';
      return setFailure((known) => (known.words === words ? known : { words }));
    }
    text.current = '';
    setFailure(NO_FAILURE);
    bar.current?.externalInput('', { focus: false });
    appStore.dispatch(a2aActions.clearChatDoc());
    appStore.dispatch(a2aActions.setSelectedSecurities([]));
    if (inlineTags) appStore.dispatch(a2aActions.setSelectedSkills([]));
    return undefined;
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
      const { messageText, files } = prepareMessage(draft, scope, inlineTags);
      submission = submissionOf(draft, files, messageText);
      const sent = { ...draft, submission, error: '' };
      setFailure(NO_FAILURE);
      setScopeValue(map, key, sent);
      setPending(submission);
      // The phone may close the page before the message has arrived.
      keepText(key, typed, submission);
      onBusyChange?.(true);
      await onSend({ text: typed, files, draft: sent });
      keepText(key, '');
      const isOwn = readScope<WorkComposerDraft>(map, key)?.submission === submission;
      if (isOwn && !identity.signal.aborted) setScopeValue(map, key, undefined);
      return true;
    } catch (reason) {
      if (identity.signal.aborted) return false;
      const words = errorText(reason, t('work.sendFailed'));
      map.set(key, { ...draft, ...(submission && { submission }), error: words });
      keepText(key, typed, submission);
      setFailure({ words, inputs });
      return false;
    } finally {
      if (submission) {
        setPending(undefined);
        onBusyChange?.(false);
      }
    }
  };
  const takeText = (value: string) => {
    // The bar tells of its own emptying, too, while the message is on its way.
    if (map.has(pendingKey) || value === text.current) return;
    text.current = value;
    setFailure(NO_FAILURE);
    if (scope && inlineTags) followTags(value, scope);
    map.set(key, snapshot());
    keepText(key, value);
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
            inlineTags={inlineTags}
            placeholderOverride={placeholder ?? t('work.composePlaceholder')}
            getSearchData={search}
            onValueChange={takeText}
            showFileBoxButton
          />
        </>
      )}
    </div>
  );
}

function ProjectComposer(props: WorkComposerProps & { project: AsyncResourceState<WorkProject> }) {
  const { project, ...composer } = props;
  const { projectId, draftKey, inlineTags, disabled = false } = composer;
  const map = useWorkScope();
  const [choice, setChoice] = useState<ExpertChoice>(() => {
    const { primaryExpertId, selectedExperts } =
      readScope<WorkComposerDraft>(map, projectScopeKey(projectId, draftName(draftKey))) ?? {};
    return { primaryExpertId, ...(!inlineTags && { selectedExperts }) };
  });
  const [pending] = useScopedState<unknown>(projectScopeKey(projectId, pendingName(draftKey)), undefined);
  const scope = useProjectScope({
    projectId,
    project,
    choice,
    isLocked: disabled || !!pending,
    onChoice: setChoice,
  });
  return <Composer {...composer} scope={scope} choice={choice} />;
}

/** Takes the messages of a project, or of a conversation out of which one is to come. */
export function WorkUnifiedComposer({
  project,
  projectScope,
  ...composer
}: WorkComposerProps & {
  project?: AsyncResourceState<WorkProject>;
  /** Whoever knows the members and skills already has nothing loaded. */
  projectScope?: Omit<ProjectScope, 'projectId'>;
}) {
  const { projectId } = composer;
  if (projectScope) return <Composer {...composer} scope={{ ...projectScope, projectId }} />;
  return project ? (
    <ProjectComposer {...composer} project={project} />
  ) : (
    <Composer {...composer} scope={null} />
  );
}
