/** The click comes a little after the finger has gone. */
const CLICK_MS = 100;
/** Nobody holds a button for so long; some web views forget to tell that a finger has gone. */
const LONGEST_MS = 5_000;

const waiting = new Set<() => void>();
let isTouched = false;
let timer: ReturnType<typeof setTimeout>;

function release(): void {
  isTouched = false;
  const acts = [...waiting];
  waiting.clear();
  for (const act of acts) act();
}

function releaseIn(milliseconds: number): void {
  clearTimeout(timer);
  timer = setTimeout(release, milliseconds);
}

if (typeof window !== 'undefined') {
  const options = { capture: true, passive: true };
  const touch = () => {
    isTouched = true;
    releaseIn(LONGEST_MS);
  };
  const leave = () => releaseIn(CLICK_MS);
  window.addEventListener('pointerdown', touch, options);
  window.addEventListener('pointerup', leave, options);
  window.addEventListener('pointercancel', leave, options);
}

/**
 * Calls `act` at once, but while a finger is on the screen only when it has gone and its click has come: a list that
 * changes by itself would move another row below it. The same function waits once.
 */
export function whenReleased(act: () => void): void {
  if (isTouched) waiting.add(act);
  else act();
}
