import { isSpeechRecognitionAvailable } from '~/app/host/hostBridge';

/** The bar asks for words that are spoken or typed. */
export type InputMode = 'voice' | 'text';

const CHOSEN_KEY = 'orvex-mobile-shell-chat-input-mode';

declare global {
  interface Window {
    /** The mode of this page life; other input bars of the page follow it. */
    __orvexMobileShellChatInputModeRuntime__?: unknown;
  }
}

const asMode = (value: unknown): InputMode | undefined =>
  value === 'voice' || value === 'text' ? value : undefined;

function chosenMode(): InputMode | undefined {
  try {
    return asMode(localStorage.getItem(CHOSEN_KEY));
  } catch {
    return undefined;
  }
}

/** What was used last in this page life, else what the user chose by hand before. */
const rememberedMode = () => asMode(window.__orvexMobileShellChatInputModeRuntime__) ?? chosenMode();

export const initialMode = (): InputMode =>
  rememberedMode() ?? (isSpeechRecognitionAvailable() ? 'voice' : 'text');

/** The mode that a bar should show which shows `shown`. */
export const settledMode = (shown: InputMode): InputMode =>
  rememberedMode() ?? (isSpeechRecognitionAvailable() ? shown : 'text');

/** `isChosen`: the user wants it at the next start, too. */
export function rememberMode(mode: InputMode, isChosen: boolean): void {
  window.__orvexMobileShellChatInputModeRuntime__ = mode;
  if (!isChosen) return;
  try {
    localStorage.setItem(CHOSEN_KEY, mode);
  } catch {
    // It holds for this page life.
  }
}
