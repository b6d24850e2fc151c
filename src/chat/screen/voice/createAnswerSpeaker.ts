import { isPageVisible } from '~/app/host/page/pageVisibility';
import type { A2AState } from '~/chat/engine/store/A2AState';
import type { AnswerPlayback, AnswerPlaybackController } from '~/chat/engine/item/answerContexts';
import type { QAItem } from '~/chat/engine/conversation/QAItem';
import { appStore } from '~/chat/engine/store/store';
import { isReadableState } from '~/chat/engine/protocol/taskStates';
import type { UIState } from '~/chat/engine/protocol/UIState';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';
import { connectSpeech, type SpeechConnection } from './connectSpeech';
import { findAudioContext, type PlayerState, SILENT } from './createSpeechPlayer';
import { extractAnswerSpeechText } from './extractAnswerSpeechText';
import { markdownToSpeechText } from './markdownToSpeechText';

const SETTING = 'orvex-auto-read-answer';
const ENDED: string[] = ['failed', 'canceled', 'cancelled', 'rejected', 'error'];

type AnswerSource = Parameters<AnswerPlaybackController['getAnswerPlayback']>[1];

export interface ReaderState extends PlayerState {
  /** Answers are read as they end. */
  enabled: boolean;
  /** The last answer is complete and has something to say. */
  canPlay: boolean;
}

export interface AnswerSpeaker extends Omit<AnswerPlaybackController, 'supported'> {
  getState: () => ReaderState;
  subscribe: (listener: () => void) => () => void;
  toggle: () => void;
  /** Reads the last answer now. */
  play: () => void;
  stop: () => void;
}

function readSetting(): boolean {
  try {
    return localStorage.getItem(SETTING) === '1';
  } catch {
    return false;
  }
}

function saveSetting(enabled: boolean): void {
  try {
    localStorage.setItem(SETTING, enabled ? '1' : '0');
  } catch {
    // The choice holds as long as the page.
  }
}

const say = (text: string, duration: number) =>
  void showToast(text, { duration, maskClickable: true, maskClassName: 'orvex-speech-toggle-toast' });

const texts = new WeakMap<UIState, string>();

/** Answers don't change once they are readable; each is taken apart once. */
function speechTextOf(uiState: UIState, footerText = ''): string {
  let text = texts.get(uiState);
  if (text === undefined) {
    text = extractAnswerSpeechText(uiState);
    texts.set(uiState, text);
  }
  return text || markdownToSpeechText(footerText);
}

/**
 * Reads the answers of the conversation in the store: one by one on request, or each as it ends. Null where the web
 * view has no sound.
 */
export function createAnswerSpeaker(): AnswerSpeaker | null {
  if (!findAudioContext()) return null;
  const read = (): A2AState => appStore.getState().a2a;
  const listeners = new Set<() => void>();
  let connection: SpeechConnection | undefined;
  let state: ReaderState = { ...SILENT, enabled: readSetting(), canPlay: false };
  /** The answer that is read as soon as it ends: its index, or "next" for one that nobody has asked for yet. */
  let awaited = '';
  /** The button of one answer was pressed: a failure is that answer's, not the reader's. */
  let isByButton = false;
  /** What was there at the last look: only what comes later is read by itself. */
  let seen = lookAt(read());

  function lookAt({ contextId, qaList, chatLoading }: A2AState) {
    return { contextId, qaList, chatLoading, known: new Set(qaList.map(({ index }) => index)) };
  }

  function update(change: Partial<ReaderState>): void {
    state = { ...state, ...change };
    listeners.forEach((listener) => listener());
  }

  function noteLatest(): void {
    const canPlay = !!latestText();
    if (canPlay !== state.canPlay) update({ canPlay });
  }

  const keyOf = (index: string) => `${read().contextId}:${index}`;
  const stop = () => {
    awaited = '';
    connection?.stop();
  };
  const latest = ({ qaList }: A2AState): QAItem | undefined => qaList[qaList.length - 1];

  /** "" while the last answer has nothing to say, or isn't complete. */
  function latestText(): string {
    const answer = latest(read());
    const isComplete = !read().chatLoading && isReadableState(answer?.taskState);
    return answer && isComplete ? speechTextOf(answer.uiState) : '';
  }

  function readLatest(): boolean {
    const answer = latest(read());
    const text = latestText();
    if (!answer || !text) return false;
    awaited = '';
    isByButton = false;
    connection?.speak(text, keyOf(answer.index));
    return true;
  }

  function follow(): void {
    const now = read();
    const { contextId, qaList, chatLoading } = seen;
    if (now.qaList === qaList && now.chatLoading === chatLoading && now.contextId === contextId) return;
    const before = seen;
    seen = lookAt(now);
    noteLatest();
    if (now.contextId !== contextId) return stop();

    const answer = latest(now);
    const isOther = answer?.index !== latest({ ...now, qaList })?.index;
    const isNew = !!answer && !before.known.has(answer.index) && !answer.isSaved;
    // A new question ends the reading of the last answer.
    if (isOther || (now.chatLoading && !chatLoading)) connection?.stop();
    if (isOther && awaited !== 'next') awaited = '';
    if (!state.enabled || !isPageVisible()) awaited = '';
    else if (answer && (isNew || awaited === 'next')) awaited = answer.index;
    if (!answer || awaited !== answer.index) return undefined;
    if (ENDED.includes(answer.taskState)) awaited = '';
    else readLatest();
  }

  function toggle(): void {
    stop();
    const enabled = !state.enabled;
    saveSetting(enabled);
    update({ enabled });
    say(translate(enabled ? 'speech.readingOn' : 'speech.readingOff'), 1500);
    if (!enabled || readLatest()) return;
    const answer = latest(read());
    if (!answer || !ENDED.includes(answer.taskState)) awaited = answer?.index ?? 'next';
    connection?.unlock();
  }

  function find(index: string, { taskState, uiState, text }: AnswerSource): string {
    const item = read().qaList.find((one) => one.index === index);
    return item && isReadableState(taskState ?? item.taskState)
      ? speechTextOf(uiState ?? item.uiState, text)
      : '';
  }

  function getAnswerPlayback(index: string, source: AnswerSource): AnswerPlayback {
    const hasText = !!find(index, source);
    return { hasText, canPlay: hasText, status: state.key === keyOf(index) ? state.status : 'idle' };
  }

  return {
    getState: () => state,
    subscribe(listener) {
      listeners.add(listener);
      connection ??= connectSpeech({
        onStateChange(next) {
          update({ ...next, error: isByButton ? '' : next.error });
          if (next.error) say(next.error, 2000);
        },
        onInterrupt() {
          awaited = '';
          update(SILENT);
        },
      });
      const unfollow = appStore.subscribe(follow);
      noteLatest();
      return () => {
        listeners.delete(listener);
        unfollow();
        connection?.release();
        connection = undefined;
      };
    },
    getAnswerPlayback,
    toggleAnswer(index, source) {
      const { status } = getAnswerPlayback(index, source);
      if (status === 'loading' || status === 'speaking') return stop();
      const text = find(index, source);
      if (!text) return undefined;
      isByButton = true;
      return connection?.speak(text, keyOf(index));
    },
    prepare() {
      if (state.enabled) connection?.unlock();
    },
    toggle,
    play: () => void readLatest(),
    stop,
  };
}
