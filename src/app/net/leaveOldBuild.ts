const MARKER = '__orvex_left_for__';

const ENTRY = /\/static\/js\/index\.\w+\.js/;

const isTyping = () =>
  [...document.querySelectorAll<HTMLInputElement>('input, textarea, [contenteditable="true"]')].some(
    (field) => (field.value ?? field.textContent).trim() !== '',
  );

let isHeld = false;

/** Something goes on in this page that would end with it. */
export const holdPage = (): void => {
  isHeld = true;
};

/**
 * After a deployment the scripts that an open page has yet to load may be gone for good: only loading the page anew
 * helps. It does so once for each newer build, and never while something is typed or an answer runs.
 */
export async function leaveOldBuild(): Promise<void> {
  try {
    const own = [...document.scripts].map(({ src }) => ENTRY.exec(src)?.[0]).find(Boolean);
    const response = await fetch(window.location.pathname, { cache: 'no-store' });
    const served = response.ok && ENTRY.exec(await response.text())?.[0];
    if (!own || !served || served === own || isHeld || isTyping() || window.orvexChatAbort) return;
    if (sessionStorage.getItem(MARKER) === served) return;
    sessionStorage.setItem(MARKER, served);
    window.location.reload();
  } catch {
    // Without a connection or storage the page stays as it is.
  }
}
