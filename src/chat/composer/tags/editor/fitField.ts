export interface FieldSize {
  height: number;
  scrollHeight: number;
  lineHeight: number;
}

/** Makes a field as high as its text, up to some lines. */
export function fitField(element: HTMLElement, maxRows: number, usualLineHeight: number): FieldSize {
  const lineHeight = parseFloat(getComputedStyle(element).lineHeight) || usualLineHeight;
  const { scrollTop } = element;
  // A text that overflows tells its height as it is; laying out a long one twice would slow down typing.
  if (element.scrollHeight <= element.clientHeight) element.style.height = 'auto';
  const { scrollHeight } = element;
  const height = Math.min(scrollHeight, maxRows * lineHeight);
  element.style.height = `${height}px`;
  element.style.overflowY = scrollHeight > height ? 'auto' : 'hidden';
  element.scrollTop = scrollTop;
  return { height, scrollHeight, lineHeight };
}
