import { type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react';
import { isPageVisible, subscribePageVisibility } from '~/app/host/page/pageVisibility';
import { watchSpeechRecognition } from '~/app/host/watchSpeechRecognition';
import { createVoiceHold, type VoiceState } from './createVoiceHold';
import { watchHold } from './watchHold';

interface VoiceHoldOptions {
  /** No question can be sent now. */
  isBlocked: boolean;
  /** What was said, and whether the user wants to edit it first. */
  onText: (text: string, isForEditing: boolean) => void;
}

/** Makes a button record speech while it is held. Leaving the button's screen, or the page, ends the recording. */
export function useVoiceHold(button: RefObject<HTMLElement | null>, { isBlocked, onText }: VoiceHoldOptions) {
  const [state, setState] = useState<VoiceState>({ status: 'idle' });
  const abort = useRef<() => void>(undefined);
  const takeText = useEffectEvent(onText);
  const isBlockedNow = useEffectEvent(() => isBlocked);

  useEffect(() => {
    const hold = createVoiceHold({
      onChange: setState,
      onText: (text, isForEditing) => takeText(text, isForEditing),
    });
    abort.current = () => hold.abort();
    const stops = [
      watchHold(button.current!, {
        onPress: () => hold.press(isBlockedNow()),
        onMove: hold.moveTo,
        onRelease: hold.release,
        onCancel: () => hold.abort(),
      }),
      watchSpeechRecognition({
        onText: hold.takeText,
        onFailure: (reason) => {
          if (reason === 'timeout') hold.abort('RecordTimeout');
          else hold.abort(navigator.onLine ? 'RecordFailed' : 'NetworkError');
        },
      }),
      subscribePageVisibility(() => isPageVisible() || hold.abort()),
    ];
    return () => {
      hold.abort();
      stops.forEach((stop) => stop());
    };
  }, [button]);

  return { state, abort: () => abort.current?.() };
}
