declare global {
  interface Window {
    /** Set by the host when the page is the assistant that floats over another one. */
    __orvexFloatingAssistant?: boolean;
  }
}

export const isFloatingAssistant = (): boolean => window.__orvexFloatingAssistant === true;
