import { hasHostMember } from './zlobject';

/** Old hosts have the member without the native side behind it, and their bridge says so. */
function hasPasteboard(): boolean {
  if (!hasHostMember('pasteboard')) return false;
  const { dsBridge } = window;
  if (typeof dsBridge?.hasNativeMethod !== 'function') return true;
  const answer = dsBridge.hasNativeMethod('JSInterface.pasteboard');
  return answer === true || answer === 1;
}

function copyThroughHost(text: string): boolean {
  try {
    return hasPasteboard() && window.zlobject?.pasteboard?.(text) !== false;
  } catch {
    return false;
  }
}

/** The 16 px keep iOS from zooming in when the field gets the focus. */
const HIDDEN_FIELD =
  'position:fixed;bottom:0;left:0;width:1px;height:1px;padding:0;border:0;font-size:16px;' +
  'z-index:-1;opacity:0;pointer-events:none';

function copyThroughPage(text: string): boolean {
  const focused = document.activeElement as HTMLElement | null;
  const field = document.createElement('textarea');
  field.value = text;
  field.readOnly = true;
  field.setAttribute('aria-hidden', 'true');
  field.style.cssText = HIDDEN_FIELD;
  document.body.appendChild(field);
  try {
    field.focus();
    field.select();
    field.setSelectionRange(0, text.length);
    return document.execCommand('copy');
  } catch {
    return false;
  } finally {
    field.remove();
    focused?.focus?.();
  }
}

/** Puts a text on the clipboard, at once: the browser allows it only within the tap. False when it didn't work. */
export const copyText = (text: unknown): boolean =>
  typeof text === 'string' && text !== '' && (copyThroughHost(text) || copyThroughPage(text));

/**
 * For a text that has to be asked for after the tap: the browser takes the promise of it within the tap. False when it
 * didn't work; rejects when the text doesn't come.
 */
export async function copyAnswer(answer: Promise<string>): Promise<boolean> {
  const canWait = typeof ClipboardItem === 'function' && typeof navigator.clipboard?.write === 'function';
  if (canWait && !hasPasteboard()) {
    const content = answer.then((text) => new Blob([text], { type: 'text/plain' }));
    try {
      await navigator.clipboard.write([new ClipboardItem({ 'text/plain': content })]);
      return true;
    } catch {
      // Older browsers want the text itself, and may still take it.
    }
  }
  return copyText(await answer);
}
