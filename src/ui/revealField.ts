/** Scrolls `box` until the field that is written in stands clear of its edges, by so many pixels. */
export function revealField(box: Element | null | undefined, margin: number): void {
  const field = document.activeElement;
  if (!box || !field?.matches('input, textarea') || !box.contains(field)) return;
  const [inner, outer] = [field.getBoundingClientRect(), box.getBoundingClientRect()];
  const below = inner.bottom - (outer.bottom - margin);
  const above = outer.top + margin - inner.top;
  if (below > 0) box.scrollTop += below;
  else if (above > 0) box.scrollTop -= above;
}
