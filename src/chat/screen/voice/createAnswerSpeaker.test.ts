// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { initTranslations } from '~/i18n/translate';
import { showToastsIn } from '~/ui/showToast';
import { createAnswerSpeaker } from './createAnswerSpeaker';

initTranslations('en-US');

it('plays the last answer once it is complete, and keeps a failure of one answer’s button to itself', async () => {
  vi.stubGlobal(
    'AudioContext',
    class extends EventTarget {
      state = 'running';
      resume = async () => undefined;
    },
  );
  const fetch = vi.fn(async (_url: string, _request: RequestInit) => new Response('', { status: 503 }));
  vi.stubGlobal('fetch', fetch);
  const told = vi.fn(() => true);
  showToastsIn(told);
  const speaker = createAnswerSpeaker()!;
  const end = speaker.subscribe(() => undefined);
  const children = [{ id: '1', componentName: 'A2A.Markdown', properties: { text: 'Rising.' } }];
  appStore.dispatch(a2aActions.appendQAItem({ index: 'a', uiState: { children }, taskState: 'working' }));
  expect(speaker.getState().canPlay).toBe(false);
  appStore.dispatch(a2aActions.updateQAByIndex({ index: 'a', taskState: 'completed' }));
  expect(speaker.getState().canPlay).toBe(true);

  const outcome = async () => {
    await vi.waitFor(() => expect(speaker.getState().status).toBe('error'));
    return speaker.getState().error;
  };
  speaker.play();
  expect(await outcome()).not.toBe('');
  expect(String(fetch.mock.calls[0][1].body)).toContain('Rising.');
  speaker.toggleAnswer('a', {});
  expect(await outcome()).toBe('');
  expect(told).toHaveBeenCalledTimes(2);
  end();
});
