import { act, type ReactNode } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import { afterEach } from 'vitest';

declare global {
  // React asks for it under this name.
  var IS_REACT_ACT_ENVIRONMENT: boolean;
}

globalThis.IS_REACT_ACT_ENVIRONMENT = true;

let shown: { root: Root; page: HTMLElement } | undefined;

async function clear() {
  const { root, page } = shown ?? {};
  shown = undefined;
  await act(async () => root?.unmount());
  page?.remove();
}

/**
 * For tests: draws these parts on the page, in place of what was drawn before, and gives the element that holds them.
 * They go with the test; null takes them away earlier.
 */
export async function drawn(parts: ReactNode): Promise<HTMLElement> {
  if (!shown) {
    const page = document.body.appendChild(document.createElement('div'));
    shown = { page, root: createRoot(page) };
  }
  const { root, page } = shown;
  await act(async () => root.render(parts));
  return page;
}

afterEach(clear);
