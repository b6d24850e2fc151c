// @vitest-environment jsdom
import { act, createRef, Profiler } from 'react';
import { Provider } from 'react-redux';
import { MemoryRouter } from 'react-router';
import { beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { withAssetReferences } from '~/chat/engine/conversation/assetReferences';
import { initTranslations } from '~/i18n/translate';
import { QuestionInputBar } from './QuestionInputBar';
import type { QuestionInputBarHandle } from './QuestionInputBarProps';

const bar = createRef<QuestionInputBarHandle>();
const onDraw = vi.fn();
const send = vi.fn<(question: string) => Promise<boolean>>();

const box = () => document.querySelector('textarea')!;
const press = (name: string) =>
  act(async () => document.querySelector<HTMLElement>(`[aria-label="${name}"]`)!.click());

beforeAll(() => {
  initTranslations('en-US');
});
beforeEach(async () => {
  appStore.dispatch(a2aActions.setContextId('c1'));
  await drawn(
    <Provider store={appStore}>
      <MemoryRouter>
        <Profiler id="bar" onRender={onDraw}>
          <QuestionInputBar ref={bar} getSearchData={send} showFileBoxButton />
        </Profiler>
      </MemoryRouter>
    </Provider>,
  );
});

const references = [{ id: '1', type: 'research', title: 'Solar outlook' }];

it('keeps question and references until a screen has taken them', async () => {
  const question = withAssetReferences('And now?', references);
  await act(async () => bar.current!.externalInput(question));
  expect([box().value, document.activeElement]).toEqual(['And now?', box()]);

  vi.spyOn(console, 'error').mockReturnValue();
  send.mockRejectedValueOnce(new Error('offline'));
  await press('Send message');
  expect(send).toHaveBeenLastCalledWith(question);
  expect(bar.current!.getDraft()).toBe(question);

  send.mockResolvedValueOnce(true);
  await press('Send message');
  expect(send).toHaveBeenLastCalledWith(question);
  expect(bar.current!.getDraft()).toBe('');
});

it('leaves references behind in their conversation', async () => {
  await act(async () => bar.current!.externalInput(withAssetReferences('', references)));
  await act(async () => appStore.dispatch(a2aActions.setContextId('c2')));
  await act(async () => appStore.dispatch(a2aActions.setContextId('c1')));
  expect(bar.current!.getDraft()).toBe('');
});

it('puts a refused question in front of what was typed meanwhile', async () => {
  let refuse = () => {};
  send.mockReturnValueOnce(new Promise((resolve) => (refuse = () => resolve(false))));
  await act(async () => bar.current!.externalInput('First'));
  await press('Send message');
  await act(async () => bar.current!.externalInput('Second'));
  await act(async () => refuse());
  expect(box().value).toBe('First\nSecond');
});

it('isn’t drawn again while an answer grows', async () => {
  await act(async () => appStore.dispatch(a2aActions.appendQAItem({ index: 'q1' })));
  onDraw.mockClear();
  for (const text of ['a', 'ab', 'abc']) {
    const uiState = {
      componentName: 'Root',
      children: [{ id: 't', componentName: 'A2A.Markdown', properties: { text } }],
    };
    await act(async () => appStore.dispatch(a2aActions.updateQAByIndex({ index: 'q1', uiState })));
  }
  expect(onDraw).not.toHaveBeenCalled();
});
