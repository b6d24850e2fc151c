import type { Store } from '@reduxjs/toolkit';
import { unstableSetRender } from 'antd-mobile';
import 'antd-mobile/es/global';
import type { ComponentType, ReactNode } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import { Provider } from 'react-redux';
import { RootErrorBoundary } from './RootErrorBoundary';

interface Parts {
  App: ComponentType;
  LocaleProvider: ComponentType<{ children: ReactNode }>;
  appStore: Store;
}

const kitRoots = new WeakMap<Element | DocumentFragment, Root>();

/** Toasts and dialogs that the UI kit opens by a call need to be told how this React version renders. */
function prepareUiKit(): void {
  unstableSetRender((node, container) => {
    const root = kitRoots.get(container) ?? createRoot(container);
    kitRoots.set(container, root);
    root.render(node);
    return async () => {
      // A root can't be removed from within its own render.
      await new Promise((resolve) => setTimeout(resolve));
      kitRoots.delete(container);
      root.unmount();
    };
  });
}

export function renderApplication(root: HTMLElement, { App, LocaleProvider, appStore }: Parts): void {
  prepareUiKit();
  createRoot(root).render(
    <Provider store={appStore}>
      <RootErrorBoundary>
        <LocaleProvider>
          <App />
        </LocaleProvider>
      </RootErrorBoundary>
    </Provider>,
  );
}
