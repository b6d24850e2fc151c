import { translate } from '~/i18n/translate';
import './tellPartFailed.css';

/**
 * A few words over the page about something that should have opened there. They outlive whoever asked for it. Not the
 * UI kit's toast: without a connection its code wouldn't come either.
 */
export function tellPartFailed(): void {
  const words = document.createElement('p');
  words.className = 'part-failed';
  words.setAttribute('role', 'alert');
  words.textContent = translate('partFailed');
  words.addEventListener('animationend', () => words.remove());
  document.body.append(words);
}
