/** Whoever has seen the newcomer's guide sees no ads until the page is loaded again. */
let isSuppressed = false;

export const areAdPopupsSuppressed = (): boolean => isSuppressed;

export function suppressAdPopups(): void {
  isSuppressed = true;
}

export function resetAdPopupSuppressionForSession(): void {
  isSuppressed = false;
}
