import { getHostAdapter } from '~/app/host/hostBridge';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';

declare global {
  interface Window {
    /** Set by hosts that make the zones felt themselves. */
    __orvexNativeVoiceZoneHaptics?: boolean;
  }
}

/** Shorter holds are slips of the thumb. */
const SHORTEST_HOLD_MS = 500;
/** For the final text, once the button is released. */
const TEXT_LIMIT_MS = 60_000;

/** Where the thumb can go while it holds the button. */
export type VoiceZone = 'cancel' | 'text';

export type VoiceState =
  { status: 'idle' } | { status: 'recording'; zone?: VoiceZone } | { status: 'recognising' };

interface Hold {
  startedAt: number;
  zone?: VoiceZone;
  /** The final text; the host may have it before the button is released. */
  text?: string;
  /** Set at the release: it ends the wait for a text that never comes. */
  timer?: ReturnType<typeof setTimeout>;
}

interface VoiceHoldOptions {
  onChange: (state: VoiceState) => void;
  /** What was said, and whether the user wants to edit it first. */
  onText: (text: string, isForEditing: boolean) => void;
}

const say = (key: string) =>
  void showToast(translate(key), key === 'VoiceRecognitionTooShort' ? { icon: 'fail' } : undefined);

/**
 * From the press of the button to the text. The hold ends once: by its text, a time limit, the host's failure or the
 * user, whichever comes first. What comes later finds no hold and does nothing.
 */
export function createVoiceHold({ onChange, onText }: VoiceHoldOptions) {
  const host = getHostAdapter();
  let hold: Hold | undefined;

  function end(): void {
    clearTimeout(hold?.timer);
    hold = undefined;
    onChange({ status: 'idle' });
  }

  function abort(message?: string): void {
    if (hold) {
      end();
      host.cancelSpeechRecognition();
    }
    if (message) say(message);
  }

  /** Once the button is released and the text is there, in whichever order that happens. */
  function finish(): void {
    if (!hold?.timer || hold.text === undefined) return;
    const { text, zone } = hold;
    end();
    if (text) onText(text, zone === 'text');
    else say('VoiceRecognitionEmpty');
  }

  return {
    abort,

    press(isBlocked: boolean): void {
      if (hold) return;
      const startedAt = Date.now();
      if (!host.getRecordAuth()) return say('MicrophonePermissionError');
      if (isBlocked) return say('CurrentStateCannotSend');
      host.vibrateShort();
      // Whatever plays sound now stops: the microphone would hear it.
      window.dispatchEvent(new Event('orvex-speech-input-start'));
      if (!host.startSpeechRecognition()) return say('VoiceStartFailed');
      hold = { startedAt };
      onChange({ status: 'recording' });
    },

    moveTo(zone: VoiceZone | undefined): void {
      if (!hold || hold.timer || hold.zone === zone) return;
      hold.zone = zone;
      if (zone && !window.__orvexNativeVoiceZoneHaptics) host.vibrateShort();
      onChange({ status: 'recording', zone });
    },

    release(): void {
      if (!hold || hold.timer) return;
      if (hold.zone === 'cancel') return abort();
      if (Date.now() - hold.startedAt < SHORTEST_HOLD_MS) return abort('VoiceRecognitionTooShort');
      hold.timer = setTimeout(() => abort('RecordTimeout'), TEXT_LIMIT_MS);
      if (hold.text === undefined) onChange({ status: 'recognising' });
      host.stopSpeechRecognition();
      finish();
    },

    takeText(text: string): void {
      if (!hold) return;
      hold.text = text.trim();
      finish();
    },
  };
}
