import type { MouseEvent, MouseEventHandler } from 'react';

/** Neither sends the button's form nor reaches the row around it. */
function ignore(event: MouseEvent): void {
  event.preventDefault();
  event.stopPropagation();
}

/**
 * Spread onto a button that can't be pressed at times, most of all while its own action runs. `disabled` would take the
 * focus from whoever has just pressed it, and he would have to search for his place.
 */
export const pressableWhen = (canPress: boolean, onClick?: MouseEventHandler<HTMLButtonElement>) => ({
  'aria-disabled': !canPress || undefined,
  onClick: canPress ? onClick : ignore,
});
