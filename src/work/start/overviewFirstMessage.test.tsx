// @vitest-environment jsdom
import { type ReactNode, useState } from 'react';
import { Provider } from 'react-redux';
import { MemoryRouter, Route, Routes } from 'react-router';
import { expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { appStore } from '~/chat/engine/store/store';
import { initTranslations } from '~/i18n/translate';
import { currentWorkIdentity } from '../data/requests/workIdentity';
import { useWorkScope, WorkScopeProvider } from '../data/scope/workScope';
import type { OverviewFirstMessage } from './overviewFirstMessage';
import { WorkGuidePage } from './WorkGuidePage';
import { WorkOverview } from './WorkOverview';

initTranslations('zh-CN');

function Begun({ children }: { children: ReactNode }) {
  const scope = useWorkScope();
  useState(() => {
    const message: OverviewFirstMessage = { key: 'draft', sent: true, identity: currentWorkIdentity() };
    scope.set('draft', { id: 'p', group_chat_id: 'c' });
    scope.set('overviewFirstMessage', message);
  });
  return children;
}

it('leads from the list to the conversation that was begun, and makes no other project', async () => {
  const asked: string[] = [];
  vi.stubGlobal('fetch', (address: string, { method }: RequestInit) => {
    asked.push(`${method} ${address.split('?')[0]}`);
    return new Promise(() => undefined);
  });
  await drawn(
    <Provider store={appStore}>
      <MemoryRouter initialEntries={['/work']}>
        <WorkScopeProvider userId="u">
          <Begun>
            <Routes>
              <Route path="/work" element={<WorkOverview userId="u" />} />
              <Route path="*" element={<WorkGuidePage guide={false} role="" />} />
            </Routes>
          </Begun>
        </WorkScopeProvider>
      </MemoryRouter>
    </Provider>,
  );
  await vi.waitFor(() => expect(asked).toContain('GET /aggregation/api/v1/group-chats/c/messages'));
  expect(asked).not.toContain('POST /aggregation/api/v1/projects/draft');
});
