import type { Store } from '@reduxjs/toolkit';
import type { ComponentType, ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { Provider } from 'react-redux';
import { announceToasts } from '~/ui/announce';
import { prepareToasts } from '~/ui/showToast';
import { RootErrorBoundary } from './RootErrorBoundary';

interface Parts {
  App: ComponentType;
  LocaleProvider: ComponentType<{ children: ReactNode }>;
  appStore: Store;
}

export function renderApplication(root: HTMLElement, { App, LocaleProvider, appStore }: Parts): void {
  announceToasts();
  prepareToasts();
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
