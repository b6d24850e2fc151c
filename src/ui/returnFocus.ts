/**
 * A button that can't be pressed while its action runs loses the focus by that. Once it can be pressed again it gets the
 * focus back, unless the reader has gone elsewhere.
 */
export function returnFocusToButtons(): void {
  let left: HTMLElement | undefined;
  const forget = () => {
    left = undefined;
  };
  document.addEventListener('focusin', forget);
  document.addEventListener('pointerdown', forget, true);
  document.addEventListener('focusout', ({ target }) => {
    if (target instanceof HTMLButtonElement && target.disabled) left = target;
  });
  new MutationObserver(() => {
    if (left?.matches(':enabled') && document.activeElement === document.body)
      left.focus({ preventScroll: true });
  }).observe(document.body, { subtree: true, attributeFilter: ['disabled'] });
}
