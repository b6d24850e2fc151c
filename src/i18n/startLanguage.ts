import { chunks } from 'orvex-messages/start';
import { hasAllTexts, loadTexts } from './loadTexts';
import type { AppLanguage } from './normalizeLanguage';
import { shownLanguage } from './shownLanguage';
import { initTranslations } from './translate';

declare const __webpack_require__: {
  /** What each `import()` waits for, chunk by chunk. */
  f: Record<string, (chunk: unknown, awaited: Promise<unknown>[]) => void>;
};

/** Lets what is being drawn come to the screen before the network and the processor turn to the texts. */
async function loadTextsAfterDrawing(language: AppLanguage): Promise<void> {
  await new Promise((resolve) => setTimeout(resolve));
  await loadTexts(language);
}

/**
 * The first screen brings its few texts along. Whatever code loads after it may say anything, and so arrives together
 * with all texts of the language; when they don't come, its `import()` fails and can be tried again.
 */
export function startLanguage(language: AppLanguage): void {
  initTranslations(language);
  __webpack_require__.f.texts = (chunk, awaited) => {
    const shown = shownLanguage();
    if (!hasAllTexts(shown) && !chunks.includes(chunk)) awaited.push(loadTextsAfterDrawing(shown));
  };
}
