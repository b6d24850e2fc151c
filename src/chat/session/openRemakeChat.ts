interface RemakeChat {
  prompt: string;
  navigate: (path: string) => void;
  /** Goes along: `source`, `previewUrl`, `name`, `autoFocus`, files. */
  context?: Record<string, unknown>;
  /** Where the host has no such way, the caller goes its own. */
  nativeOnly?: boolean;
}

/** Hands a prepared prompt to the chat; true when the host took it, and will open the chat itself. */
export function openRemakeChat({ prompt, navigate, context = {}, nativeOnly = false }: RemakeChat): boolean {
  if (typeof prompt !== 'string' || !prompt.trim()) return false;
  const payload = { ...context, prompt };
  try {
    const handler = window.webkit?.messageHandlers?.orvexRemake;
    if (handler?.postMessage) {
      handler.postMessage(payload);
      return true;
    }
  } catch {
    // A host that can't take it is as good as none.
  }
  if (nativeOnly) return false;
  window.__orvexRemakePayload = payload;
  navigate(`/zoltGPT/true?remake=${Date.now()}`);
  return false;
}
