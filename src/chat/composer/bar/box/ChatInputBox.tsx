import {
  type MouseEvent,
  type ReactNode,
  type Ref,
  type RefObject,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { QUESTION_MAX_LEN } from '~/app/base/conversation/chatConstants';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import { selectPendingPrompt } from '~/chat/engine/store/a2aSelectors';
import type { AssetReference } from '~/chat/engine/conversation/assetReferences';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import type { FileOpeners } from '../../attachments/useComposerFileChooser';
import { hasAttachment } from '../../pickers/modes/hasAttachment';
import { IconButton } from '~/ui/controls/IconButton';
import { useLostFile } from './useLostFile';
import { useKeyboardLift } from '../../pickers/popover/useKeyboardLift';
import type { TagInputHandle } from '../../tags/editor/TagInputProps';
import type { InputMode } from '../inputMode';
import type { QuestionInputBarProps } from '../QuestionInputBarProps';
import type { ActiveMode } from '../useActiveMode';
import type { SwitchMode } from '../useInputMode';
import { AddButton } from './AddButton';
import { BoxOverlays } from './BoxOverlays';
import './ChatInputBox.css';
import { ModeButton } from './ModeButton';
import { placeholderOf } from './placeholderOf';
import { QuestionRow } from './QuestionRow';
import { StopButton } from './SendAction';
import { useAddSheet } from './useAddSheet';
import { KeyboardLayer } from './KeyboardLayer';
import { useBoxReset } from './useBoxReset';
import { useFileWarning } from './useFileWarning';
import { useQuestionField } from './useQuestionField';
import { useQuestionInput } from './useQuestionInput';
import { useQuestionText } from './useQuestionText';
import { useSendingFocus } from './useSendingFocus';

const VoiceInputPanel = lazyComponent(() =>
  import('../../voice/VoiceInputPanel').then((m) => m.VoiceInputPanel),
);
const ModeHintBubble = lazyComponent(() =>
  import('../../tags/mode/ModeHintBubble').then((m) => m.ModeHintBubble),
);
/** Rows of the field, and characters, from which on the whole page is offered for a text. */
const MANY_ROWS = 4;
const MANY_CHARACTERS = 30;

export interface ChatInputBoxHandle {
  /** Replaces the text. */
  fill: (text: string, options: { focus: boolean }) => void;
  focus: () => void;
  text: () => string;
}

interface ChatInputBoxProps {
  ref: Ref<ChatInputBoxHandle>;
  bar: QuestionInputBarProps;
  initialText: string;
  references: readonly AssetReference[];
  /** Called whenever the text or its references have changed. */
  keep: (text: string) => void;
  mode: ActiveMode;
  input: InputMode;
  switchMode: SwitchMode;
  search: (question: string) => Promise<boolean>;
  files: RefObject<FileOpeners | null>;
  /** Something goes along with the question: the box keeps its full height. */
  isAccompanied: boolean;
  toolbar: ReactNode;
  company: ReactNode;
}

/**
 * A tap on a button leaves the focus in the field: without it the keyboard goes, and a box that stood over the keyboard
 * drops from under the finger before the tap counts.
 */
const keepFocus = (event: MouseEvent<HTMLElement>) => {
  const { target, currentTarget } = event;
  const button = target instanceof Element && target.closest('button, [role=button]');
  // What the buttons open lies elsewhere on the page.
  if (button && currentTarget.contains(button)) event.preventDefault();
};

/** The box around the question, whether it is typed or spoken. It keeps the text when one changes over. */
export function ChatInputBox(props: ChatInputBoxProps) {
  const { ref, bar, mode, input, switchMode, search, files, isAccompanied, toolbar, company } = props;
  const { initialText, references } = props;
  const { chatDoc, projectScope, globalLoading = false, fileParseLoading = false } = bar;
  const { t } = useTranslation();
  const isEnglish = useAppLanguage() === 'en-US';
  const pendingPrompt = useSelector(selectPendingPrompt);
  const box = useRef<HTMLDivElement>(null);
  const [isModeHeld, setModeHeld] = useState(false);
  const [isHigh, setHigh] = useState(false);
  const [isFullscreen, setFullscreen] = useState(false);
  const [isVoiceByKey, setVoiceByKey] = useState(false);
  const fullscreenHandle = useRef<TagInputHandle>(null);

  const question = useQuestionText({
    initialText,
    mayOverflow: mode.hasTags,
    search,
    onValueChange: bar.onValueChange,
  });
  const { text } = question;
  const keep = useEffectEvent(() => props.keep(question.isExample() ? '' : text));
  useEffect(() => keep(), [text, references]);
  const { fileWarning, closeFileWarning } = useFileWarning(chatDoc);
  const warning = fileWarning || question.warning;
  const hasFile = !!chatDoc && hasAttachment(chatDoc);
  const field = useQuestionField(bar.chatListContainerRef, { isUsable: input === 'text' && !globalLoading });
  useKeyboardLift(field.isTyping);
  const sheet = useAddSheet(field, box);
  const writing = useQuestionInput({
    bar,
    mode,
    question,
    hasFile,
    handle: isFullscreen && mode.hasTags ? fullscreenHandle : field.handle,
    isPaused: sheet.isOpen || (isFullscreen && !mode.hasTags),
  });
  useBoxReset(mode, () => {
    question.forgetExample();
    setFullscreen(false);
  });
  useLostFile(hasFile, () => question.write(''));

  useImperativeHandle(ref, () => ({
    fill(value, { focus }) {
      question.fill(value);
      switchMode('text');
      if (focus) field.focus();
    },
    focus: () => field.focus(),
    text: () => question.latest.current,
  }));

  const isBusy = globalLoading || fileParseLoading;
  const isBlocked = isBusy || !!bar.sendBlocked || !!(chatDoc?.file && chatDoc.error);
  const canSend = !isBlocked && !question.isSending && text.trim() !== '' && text.length < QUESTION_MAX_LEN;
  const sendingFocus = useSendingFocus(bar.chatListContainerRef, field);
  const send = async (isByKey?: boolean) => {
    sendingFocus.noteSending(isByKey);
    if (!(await question.submit())) sendingFocus.noteRefusal();
  };
  const isExpanded =
    field.isTyping || isModeHeld || text !== '' || isAccompanied || (!!projectScope && sheet.isOpen);
  const classes = [
    'chat-input-body-box',
    projectScope && 'composer-work',
    field.isTyping && 'composer-keyboard-active',
    isExpanded && 'composer-expanded',
  ];
  const addButton = bar.showFileBoxButton && (
    <AddButton
      disabled={isBusy}
      onPress={() => {
        trackEvent('chat.file.upload.click');
        sheet.toggle('main');
      }}
    />
  );
  const modeButton = isExpanded && bar.showFileBoxButton && !mode.hidesModes && !mode.isLocked && (
    <ModeButton
      chatMode={mode.chatMode}
      disabled={globalLoading}
      onHold={setModeHeld}
      onPress={() => sheet.toggle('mode')}
    />
  );
  return (
    <>
      <KeyboardLayer isTyping={field.isTyping} blur={field.blur} />
      <div ref={box} className={classes.filter(Boolean).join(' ')} onMouseDown={keepFocus}>
        <div className={`chat-input-wrapper${mode.hasActiveMode ? '' : ' chat-input-wrapper--idle-mode'}`}>
          {bar.topSlot}
          {bar.showModeHint && !mode.hidesModes && !mode.activeSubAgent && mode.examples.length > 0 && (
            <LazyPart ifFails="line">
              <ModeHintBubble
                chatMode={mode.chatMode}
                hasSkill={mode.skills.length > 0}
                currentValue={text}
                examplesOverride={mode.examples}
                onExampleClick={(example) => {
                  if (!question.fill(example, { isExample: true })) return;
                  switchMode('text');
                  field.focus();
                }}
              />
            </LazyPart>
          )}
          {warning && (
            <div className="chat-input-tip chat-input-tip-warning" role="alert">
              <span className="chat-input-tip-text">{warning}</span>
              <IconButton
                icon="close"
                className="chat-input-tip-close"
                name="close-tip"
                label={t('composer.closeTip')}
                onClick={fileWarning ? closeFileWarning : question.clearWarning}
              />
            </div>
          )}
          <div className="listerner-hight">
            {toolbar}
            <div className="chat-input-box">
              {company}
              {input === 'voice' ? (
                <LazyPart ifFails="line" placeholder={<div className="composer-voice-place" />}>
                  <VoiceInputPanel
                    takesFocus={isVoiceByKey}
                    isBlocked={isBlocked}
                    search={search}
                    switchToKeyBoardAndFocus={({ text: words, persistPreference }) => {
                      if (words) question.add(words);
                      switchMode('text', { isChosen: persistPreference });
                      field.focus();
                    }}
                    rightSlot={globalLoading ? <StopButton focus={sendingFocus} /> : addButton}
                  />
                </LazyPart>
              ) : (
                <QuestionRow
                  field={field}
                  input={writing.input}
                  placeholder={placeholderOf(bar, mode, {
                    isExpanded,
                    isTyping: field.isTyping,
                    hasFile,
                    pendingPrompt,
                    isEnglish,
                  })}
                  addButton={addButton}
                  modeButton={modeButton}
                  isAnswering={globalLoading}
                  isSendShown={text !== '' || question.isSending || !bar.showFileBoxButton}
                  canSend={canSend}
                  onSend={(isByKey) => void send(isByKey)}
                  sendingFocus={sendingFocus}
                  onVoice={() => {
                    trackEvent('chat.input.voice.switch');
                    // A tap leaves the focus where it was.
                    setVoiceByKey(!!document.activeElement?.matches('.composer-mode-switch'));
                    if (!isBusy) switchMode('voice', { isChosen: true });
                  }}
                  onHeightChange={({ scrollHeight, lineHeight }) => {
                    const isNowHigh = scrollHeight > MANY_ROWS * lineHeight;
                    // Even setting what is set would draw the box once more for each key.
                    if (isNowHigh !== isHigh) setHigh(isNowHigh);
                  }}
                  onFullscreen={
                    isHigh && text.length > MANY_CHARACTERS ? () => setFullscreen(true) : undefined
                  }
                />
              )}
            </div>
          </div>
        </div>
      </div>
      <BoxOverlays
        bar={bar}
        mode={mode}
        hasFile={hasFile}
        field={field}
        writing={writing}
        sheet={sheet}
        files={files}
        fullscreen={{
          isOpen: isFullscreen,
          handle: fullscreenHandle,
          close: () => setFullscreen(false),
        }}
        canSend={canSend}
        onSend={() => void send()}
      />
    </>
  );
}
