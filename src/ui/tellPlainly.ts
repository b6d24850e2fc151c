import './tellPlainly.css';

/**
 * A few words over the page for which no further code has to come: on a dead line that of the UI kit's toast wouldn't.
 * They outlive whoever asked for them.
 */
export function tellPlainly(words: string): void {
  const notice = document.createElement('p');
  notice.className = 'plain-notice';
  notice.setAttribute('role', 'alert');
  notice.textContent = words;
  notice.addEventListener('animationend', () => notice.remove());
  document.body.append(notice);
}
