interface AudioSession {
  type?: string;
}

declare global {
  interface Navigator {
    /** iOS: what the page uses sound for. */
    audioSession?: AudioSession;
  }
}

let claims = 0;
let previousType = '';

/** Lets speech sound though the phone is muted, unless the page is recording. Returns the undo, which acts once. */
export function acquirePlaybackAudioSession(): () => void {
  const session = navigator.audioSession;
  const { type } = session ?? {};
  if (!session || !type || type === 'record' || type === 'play-and-record') return () => undefined;
  if (!claims) previousType = type;
  session.type = 'playback';
  claims += 1;
  let isReleased = false;
  return () => {
    if (isReleased) return;
    isReleased = true;
    claims -= 1;
    // Whoever has changed it meanwhile keeps it.
    if (!claims && session.type === 'playback') session.type = previousType;
  };
}
