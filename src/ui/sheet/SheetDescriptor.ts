/** What a bottom sheet shows. Travels to the host as JSON, so it holds plain values only. */
export interface SheetDescriptor {
  type: string;
  title?: string;
  /** Only as tall as its content. */
  presentation?: 'compact';
  /** Everything the body needs. */
  data?: object;
  /** Lowest version of the host's composer page that can show it; 2 when absent. */
  nativeVersion?: number;
  /** The sheet has text inputs: the host keeps it above the keyboard. */
  avoidKeyboard?: boolean;
  /** A word from the page below, which the sheet hides; each has a number of its own. */
  toast?: SheetToast;
}

export interface SheetToast {
  id: number;
  text: string;
  icon?: 'success' | 'fail';
}

/** What a body reports to the screen that opened its sheet. */
export interface SheetAction {
  name: string;
  payload?: unknown;
}
