declare global {
  interface Window {
    /** Called by the host with what it has understood so far; the end flag "1" marks the final text. */
    capturedBySpeechRecognition?: (text?: unknown, end?: unknown) => void;
    speechRecognitionSocketStatusChanged?: (status?: unknown, detail?: unknown) => void;
  }
}

/** The statuses that end a recognition. */
const FAILURES: Record<string, 'failed' | 'timeout'> = { '2': 'failed', '3': 'timeout' };

interface SpeechListener {
  /** The final text, "" when nothing was understood. */
  onText: (text: string) => void;
  onFailure: (reason: 'failed' | 'timeout') => void;
}

/** Hears what the host's speech recognition has to say; returns the way back to who heard it before. */
export function watchSpeechRecognition({ onText, onFailure }: SpeechListener): () => void {
  const { capturedBySpeechRecognition, speechRecognitionSocketStatusChanged } = window;
  window.capturedBySpeechRecognition = (text, end) => {
    if (String(end) === '1') onText(String(text ?? ''));
  };
  window.speechRecognitionSocketStatusChanged = (status, detail) => {
    const reason = FAILURES[String(status)];
    if (reason) onFailure(reason);
    else console.info('[speech]', status, detail);
  };
  return () => Object.assign(window, { capturedBySpeechRecognition, speechRecognitionSocketStatusChanged });
}
