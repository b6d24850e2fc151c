import { useSyncExternalStore } from 'react';

/** What a canvas needs to know by value: style sheets don't reach into it. */
const VARIABLES = {
  surface: '--orvex-surface',
  line: '--orvex-line',
  text: '--orvex-text',
  text2: '--orvex-text-2',
  text3: '--orvex-text-3',
  up: '--orvex-up',
  down: '--orvex-down',
} as const;

export type ThemeColours = Record<keyof typeof VARIABLES, string>;

/** The same object as long as the reader changes neither the theme nor the colours of rise and fall. */
let known: { look: string; colours: ThemeColours } | undefined;

function readColours(): ThemeColours {
  const root = document.documentElement;
  const look = `${root.dataset.orvexTheme} ${root.dataset.orvexRise}`;
  if (known?.look !== look) {
    const style = getComputedStyle(root);
    const colours = Object.fromEntries(
      Object.entries(VARIABLES).map(([name, variable]) => [name, style.getPropertyValue(variable).trim()]),
    ) as ThemeColours;
    known = { look, colours };
  }
  return known.colours;
}

function watch(tell: () => void): () => void {
  const observer = new MutationObserver(tell);
  observer.observe(document.documentElement, {
    attributes: true,
    attributeFilter: ['data-orvex-theme', 'data-orvex-rise'],
  });
  return () => observer.disconnect();
}

/** The reader's colours for what is drawn on a canvas. */
export const useThemeColours = (): ThemeColours => useSyncExternalStore(watch, readColours);
