/**
 * Whether a key only steers an input method, as Enter does that takes a suggestion. WebKit tells of it once the word is
 * composed already, and marks it by its code alone.
 */
export const isComposingKey = ({ isComposing, keyCode }: KeyboardEvent): boolean =>
  isComposing || keyCode === 229;
