import type { VoiceZone } from './createVoiceHold';

const ZONES: Record<string, VoiceZone> = {
  'pop-voice2text-select-item-cancel': 'cancel',
  'pop-voice2text-select-item-keyboard': 'text',
};

/** All touches go to the button where they began: what lies under the finger has to be looked up. */
function zoneUnder({ clientX, clientY }: Touch): VoiceZone | undefined {
  const element = document.elementFromPoint(clientX, clientY);
  const name = Object.keys(ZONES).find((one) => element?.closest(`.${one}`));
  return name === undefined ? undefined : ZONES[name];
}

interface HoldListener {
  onPress: () => void;
  onMove: (zone: VoiceZone | undefined) => void;
  onRelease: () => void;
  /** The system took the touch away. */
  onCancel: () => void;
}

const TYPES = ['touchstart', 'touchmove', 'touchend', 'touchcancel'] as const;

/** Not through React, whose touch events can't keep the page from scrolling or the system from opening its menu. */
export function watchHold(element: HTMLElement, listener: HoldListener): () => void {
  const listen = (event: TouchEvent) => {
    if (event.cancelable) event.preventDefault();
    if (event.type === 'touchstart') listener.onPress();
    else if (event.type === 'touchmove') listener.onMove(zoneUnder(event.touches[0]));
    else if (event.type === 'touchcancel') listener.onCancel();
    // A second finger may come and go.
    else if (!event.targetTouches.length) listener.onRelease();
  };
  for (const type of TYPES) element.addEventListener(type, listen, { passive: false });
  return () => TYPES.forEach((type) => element.removeEventListener(type, listen));
}
