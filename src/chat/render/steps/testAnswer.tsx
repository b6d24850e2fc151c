/*
 * Gives tests a page on which answers are drawn through the real store, router and renderer.
 * Calling it registers the setup and cleanup hooks, so it belongs where hooks may be registered,
 * not inside a test. Each test then draws, waits for parts that load late, and looks or clicks
 * through the returned helpers.
 */
import { act, type ComponentProps } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import { Provider } from 'react-redux';
import { MemoryRouter } from 'react-router';
import { afterEach, beforeEach, expect, vi } from 'vitest';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import type { UINode } from '~/chat/engine/protocol/UIState';
import { A2AStateUI } from '~/chat/render/tree/A2AStateUI';
import { initTranslations } from '~/i18n/translate';

/** The name behind "A2A.", and the properties of the node. */
export type TestComponent = [name: string, properties: UINode['properties']];

/** Draws answers of given components, in English, as the chat does. */
export function testAnswer() {
  // Never attached to the document, so look things up through `page` or `find`. Clicks still work
  // because React listens on the root's container.
  const page = document.createElement('div');
  let root: Root;
  beforeEach(() => {
    vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
    initTranslations('en-US');
    root = createRoot(page);
  });
  afterEach(async () => {
    // Unmounting comes first, so that resetting the store doesn't redraw the old answer. The store
    // outlives each test, and what is left in it would show up in the next.
    await act(async () => root.unmount());
    appStore.dispatch(a2aActions.clearQAList());
    appStore.dispatch(a2aActions.setShowShareFlag(false));
    appStore.dispatch(a2aActions.setArtifactsObj({ noteId: '' }));
  });

  /** Parts of an answer load on their first use, whenever they like. */
  async function until(expectation: () => void) {
    // Updates from late loading happen outside `act`, and React would warn about them while this
    // flag is on.
    vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', false);
    await vi.waitFor(expectation);
    vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  }
  const find = (selector: string) => page.querySelector<HTMLElement>(selector);
  return {
    page,
    async draw(components: TestComponent[], props?: ComponentProps<typeof A2AStateUI>) {
      // A pair ['Table', {}] in first place becomes the node 'n0' with the component name
      // 'A2A.Table'.
      const children = components.map(([name, properties], index) => ({
        id: `n${index}`,
        componentName: `A2A.${name}`,
        sort: index,
        properties,
      }));
      // `props` come last, so a test can replace the task state or even the whole state.
      await act(async () =>
        root.render(
          <Provider store={appStore}>
            <MemoryRouter>
              <A2AStateUI taskState="working" state={{ children }} {...props} />
            </MemoryRouter>
          </Provider>,
        ),
      );
      // Drawing is done only once no empty div without a class is left on the page.
      await until(() => expect(find('div:empty:not([class])')).toBeNull());
    },
    until,
    find,
    texts: (selector: string) => [...page.querySelectorAll(selector)].map((element) => element.textContent),
    // Does nothing when the selector finds no element, so check for it first where that matters.
    press: (selector: string) => act(async () => find(selector)?.click()),
  };
}
