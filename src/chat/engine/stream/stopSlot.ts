interface StopSlot {
  id: string;
  onAbort: () => void;
}

declare global {
  interface Window {
    /** The composer's stop button calls it. It belongs to the answer that took it last. */
    orvexChatAbort?: StopSlot;
  }
}

export function releaseStopSlot(id: string): void {
  if (window.orvexChatAbort?.id === id) delete window.orvexChatAbort;
}
