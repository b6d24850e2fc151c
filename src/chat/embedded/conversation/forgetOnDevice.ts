/** Under which the experts' conversations are kept; see `keptConversation` and `meetingChatSession`. */
const STARTS = ['orvex-assets-chat', 'orvex:meeting-chat-session:'];

/** A conversation that was deleted leaves nothing on the device. */
export function forgetOnDevice(contextId: string): void {
  try {
    for (const key of Object.keys(localStorage)) {
      const isKept = STARTS.some((start) => key.startsWith(start));
      if (isKept && localStorage.getItem(key)?.includes(contextId)) localStorage.removeItem(key);
    }
  } catch {
    // Forbidden storage keeps nothing.
  }
}
