/*
 * Works out where a menu goes from the rectangle of its field and the part of the page in sight.
 * That part is where the visual viewport and the surrounding app container overlap; without a
 * container the viewport alone counts. The result fixes either the bottom or the top edge, so that
 * the menu grows away from the field.
 */
import type { SuggestionPlacement } from '~/chat/composer/pickers/popover/suggestionPlacement';

const MARGIN = 8;
const GAP = 4;
const MAX_HEIGHT = 240;

/** Over or under the field, where more of the page is in sight. */
export function placeMenu(field: HTMLElement): SuggestionPlacement {
  const view = window.visualViewport;
  const page = field.closest('.app-container')?.getBoundingClientRect();
  const viewTop = view?.offsetTop ?? 0;
  const viewLeft = view?.offsetLeft ?? 0;
  const top = Math.max(viewTop, page?.top ?? viewTop);
  const bottom = Math.min(viewTop + (view?.height ?? window.innerHeight), page?.bottom ?? Infinity);
  const left = Math.max(viewLeft, page?.left ?? viewLeft) + MARGIN;
  const right = Math.min(viewLeft + (view?.width ?? window.innerWidth), page?.right ?? Infinity) - MARGIN;

  const box = field.getBoundingClientRect();
  // A field scrolled partly out of sight counts from the visible edge, so the menu doesn't follow
  // it out.
  const upperEdge = Math.min(box.top, bottom);
  const lowerEdge = Math.max(box.bottom, top);
  const above = Math.max(0, upperEdge - top - MARGIN);
  const below = Math.max(0, bottom - lowerEdge - MARGIN);
  const across = { left, width: Math.max(0, right - left) };
  // Equal room goes above. With a window and view 800 high and a field from 600 to 700, above is
  // 592 and below is 92: the menu gets maxHeight 240 and bottom 204.
  return above >= below
    ? {
        ...across,
        maxHeight: Math.min(MAX_HEIGHT, above),
        bottom: Math.max(0, window.innerHeight - upperEdge + GAP),
      }
    : { ...across, maxHeight: Math.min(MAX_HEIGHT, below), top: lowerEdge + GAP };
}
