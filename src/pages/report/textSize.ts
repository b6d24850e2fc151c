import { blocks } from './blocks';

const COOKIE = 'mobilefontsize';
const YEAR_MS = 365 * 24 * 60 * 60 * 1000;
const LEVELS = ['least', 'small', 'normal', 'large', 'max'];
const SIZED = ['qelm-detail', 'qelm-read', 'qelm-related'] as const;

/** The phone's text size: one of the levels above, which the next report opens with, too. */
export function setFontSize(level: string): void {
  for (const name of SIZED) {
    const theme = blocks[name].classList.contains('en-themes') ? ' en-themes' : '';
    blocks[name].className = `${name} ${level}${theme}`;
  }
  // Phones read this cookie, too, in this old encoding.
  document.cookie = `${COOKIE}=${escape(level)};expires=${new Date(Date.now() + YEAR_MS).toUTCString()}`;
}

export function restoreFontSize(): void {
  const level = unescape(new RegExp(`${COOKIE}=([^;]*)`).exec(document.cookie)?.[1] ?? '');
  if (LEVELS.includes(level)) setFontSize(level);
}

export function setHtmlTextSize(pixels: number): void {
  for (const paragraph of document.querySelectorAll('p')) paragraph.style.fontSize = `${pixels}px`;
}
