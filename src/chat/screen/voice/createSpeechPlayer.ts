import type { AnswerPlayback } from '~/chat/engine/item/answerContexts';
import { translate } from '~/i18n/translate';
import { acquirePlaybackAudioSession } from './acquirePlaybackAudioSession';
import { pcmReader } from './pcmReader';
import { requestSpeech, SAMPLE_RATE } from './requestSpeech';
import { SpeechFault } from './SpeechFault';
import { splitSpeechText } from './splitSpeechText';
import { within } from './within';

declare global {
  interface Window {
    /** Its name on iOS 14.0. */
    webkitAudioContext?: typeof AudioContext;
  }
}

export interface PlayerState {
  status: AnswerPlayback['status'];
  /** The caller's name for the text that is read. */
  key: string | null;
  error: string;
}

export const SILENT: PlayerState = { status: 'idle', key: null, error: '' };

export interface StopOptions {
  /** The microphone was on since: the sound has to be opened anew. */
  recoverAudio?: boolean;
}

export interface SpeechPlayer {
  /** Opens the sound; the browser allows it within a tap only. */
  unlock: () => Promise<void>;
  /** Reads a text instead of the one before. Ends when all was heard, was stopped or has failed; the state tells. */
  speak: (text: string, key: string) => Promise<void>;
  stop: (options?: StopOptions) => void;
}

/** One text being read. */
interface Session {
  key: string;
  controller: AbortController;
  sources: Set<AudioBufferSourceNode>;
  /** On the clock of the sound, in seconds: when the next piece begins. 0 before the first one. */
  nextTime: number;
}

const OPENING_MS = 5000;
const ANSWER_MS = 30_000;
const RETRY_MS = 200;
/** So much sound lies ready; more would be fetched in vain when the listener stops. */
const AHEAD_SECONDS = 2;
/** Before the first piece, so that its beginning isn't swallowed. */
const LEAD_SECONDS = 0.04;

export const findAudioContext = (): typeof AudioContext | undefined =>
  window.AudioContext ?? window.webkitAudioContext;

/** How one web view says that the network broke off. */
const isBrokenOff = (error: unknown) => error instanceof Error && /^\s*load failed\s*$/i.test(error.message);

/** Reads texts aloud while their sound still arrives, one at a time, over one audio context. */
export function createSpeechPlayer(onStateChange: (state: PlayerState) => void): SpeechPlayer {
  let state = SILENT;
  let context: AudioContext | undefined;
  let current: Session | undefined;
  let needsReopening = false;
  let releaseAudioSession = () => {};
  const waiting = new Set<() => void>();

  const report = (status: PlayerState['status'], key: string | null = null, error = '') => {
    if (state.status === status && state.key === key) return;
    state = { status, key, error };
    onStateChange(state);
  };
  const wake = () => {
    const woken = [...waiting];
    waiting.clear();
    woken.forEach((resolve) => resolve());
  };
  const isCurrent = (session: Session) => current === session;
  /** Ends also when the session does: ask it afterwards. */
  const until = async (session: Session, isReached: () => boolean) => {
    while (isCurrent(session) && !isReached()) await new Promise<void>((resolve) => waiting.add(resolve));
  };

  function drop(source: AudioBufferSourceNode): void {
    source.onended = null;
    source.stop();
    source.disconnect();
  }

  function end(session: Session | undefined): void {
    if (!session || !isCurrent(session)) return;
    current = undefined;
    session.controller.abort();
    session.sources.forEach(drop);
    wake();
  }

  /** A call or another application took the sound away: it goes on as soon as the phone gives it back. */
  function followContext(): void {
    if (context?.state === 'closed') stop();
    else if (current && context?.state !== 'running') context?.resume().catch(() => undefined);
    wake();
  }

  function openContext(): AudioContext {
    if (context && context.state !== 'closed') return context;
    const Context = findAudioContext();
    if (!Context) throw new SpeechFault(translate('speech.unsupported'));
    context = new Context();
    context.addEventListener('statechange', followContext);
    needsReopening = false;
    return context;
  }

  /** What needs the tap happens before the first wait. */
  async function unlock(signal?: AbortSignal): Promise<void> {
    const opened = openContext();
    const reopen = async () => {
      if (needsReopening && opened.state === 'running') await opened.suspend();
      needsReopening = false;
      await opened.resume();
    };
    await within(reopen(), OPENING_MS, translate('speech.openingLate'), signal);
    if (opened.state === 'closed') throw new SpeechFault(translate('speech.closed'));
  }

  async function schedule(session: Session, samples: Float32Array<ArrayBuffer>): Promise<void> {
    for (let start = 0; start < samples.length; start += SAMPLE_RATE) {
      const sound = openContext();
      await until(session, () => sound.state === 'running' && !isFull(session));
      if (!isCurrent(session)) return;
      const piece = samples.subarray(start, start + SAMPLE_RATE);
      const buffer = sound.createBuffer(1, piece.length, SAMPLE_RATE);
      buffer.getChannelData(0).set(piece);
      const source = sound.createBufferSource();
      source.buffer = buffer;
      source.connect(sound.destination);
      source.onended = () => {
        session.sources.delete(source);
        source.disconnect();
        wake();
      };
      session.sources.add(source);
      const lead = session.nextTime ? 0 : LEAD_SECONDS;
      const time = Math.max(session.nextTime, sound.currentTime + lead);
      source.start(time);
      session.nextTime = time + buffer.duration;
      report('speaking', session.key);
    }
  }

  const isFull = ({ sources, nextTime }: Session) =>
    sources.size > 0 && nextTime - (context?.currentTime ?? 0) >= AHEAD_SECONDS;

  async function play(session: Session, content: string): Promise<void> {
    const { signal } = session.controller;
    const inTime = <T>(work: Promise<T>) => within(work, ANSWER_MS, translate('speech.late'), signal);
    const response = await inTime(requestSpeech({ content, signal }));
    if (!response) return;
    const reader = response.body?.getReader();
    if (!reader) throw new SpeechFault(translate('speech.noStream'));
    const pcm = pcmReader();
    let isSilent = true;
    try {
      for (;;) {
        const part = await inTime(reader.read());
        if (!part) return;
        if (part.done) break;
        const samples = pcm.read(part.value);
        if (samples.length) isSilent = false;
        await schedule(session, samples);
      }
    } finally {
      reader.cancel().catch(() => undefined);
    }
    if (!pcm.isComplete()) throw new SpeechFault(translate('speech.incomplete'));
    if (isSilent) throw new SpeechFault(translate('speech.silent'));
  }

  /** A connection that broke off is tried once more, without what it had brought. */
  async function playTwice(session: Session, content: string): Promise<void> {
    const [earlier, { nextTime }] = [new Set(session.sources), session];
    try {
      await play(session, content);
    } catch (error) {
      if (!isCurrent(session) || !isBrokenOff(error)) throw error;
      const added = [...session.sources].filter((source) => !earlier.has(source));
      added.forEach((source) => {
        drop(source);
        session.sources.delete(source);
      });
      session.nextTime = nextTime;
      await new Promise((resolve) => setTimeout(resolve, RETRY_MS));
      if (isCurrent(session)) await play(session, content);
    }
  }

  async function read(session: Session, text: string): Promise<void> {
    await unlock(session.controller.signal);
    const pieces = splitSpeechText(text);
    if (!pieces.length) throw new SpeechFault(translate('speech.nothing'));
    for (const piece of pieces) {
      await until(session, () => !isFull(session));
      if (!isCurrent(session)) return;
      await playTwice(session, piece);
    }
    await until(session, () => session.sources.size === 0);
  }

  async function speak(text: string, key: string): Promise<void> {
    const releasePrevious = releaseAudioSession;
    releaseAudioSession = acquirePlaybackAudioSession();
    releasePrevious();
    end(current);
    const session: Session = { key, controller: new AbortController(), sources: new Set(), nextTime: 0 };
    current = session;
    report('loading', key);
    let error = '';
    try {
      await read(session, text);
    } catch (fault) {
      error = fault instanceof SpeechFault ? fault.message : translate('speech.failed');
    }
    if (!isCurrent(session)) return;
    end(session);
    releaseAudioSession();
    if (error) report('error', key, error);
    else report('idle');
  }

  function stop({ recoverAudio = false }: StopOptions = {}): void {
    needsReopening ||= recoverAudio;
    end(current);
    releaseAudioSession();
    report('idle');
  }

  return { unlock: () => unlock(), speak, stop };
}
