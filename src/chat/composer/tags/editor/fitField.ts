import type { TextFieldElement } from './TextFieldElement';

export interface FieldSize {
  height: number;
  scrollHeight: number;
  lineHeight: number;
}

/** What each field held, and how wide it was, when it was fitted last. */
const fitted = new WeakMap<TextFieldElement, { text: string; width: number }>();

/** Longer than its text was, and no wider: it needs as many lines or more. An empty field may be high by its hint. */
function hasGrown(element: TextFieldElement): boolean {
  const { text, width } = fitted.get(element) ?? { text: '', width: 0 };
  return text !== '' && element.value.startsWith(text) && element.clientWidth === width;
}

/** Makes a field as high as its text, up to some lines. */
export function fitField(element: TextFieldElement, maxRows: number, usualLineHeight: number): FieldSize {
  const lineHeight = parseFloat(getComputedStyle(element).lineHeight) || usualLineHeight;
  const { scrollTop } = element;
  // A text that overflows or grows tells its height as it is: laying it out twice would slow down typing.
  if (element.scrollHeight <= element.clientHeight && !hasGrown(element)) element.style.height = 'auto';
  const { scrollHeight } = element;
  const height = Math.min(scrollHeight, maxRows * lineHeight);
  element.style.height = `${height}px`;
  element.style.overflowY = scrollHeight > height ? 'auto' : 'hidden';
  element.scrollTop = scrollTop;
  fitted.set(element, { text: element.value, width: element.clientWidth });
  return { height, scrollHeight, lineHeight };
}
