// @vitest-environment jsdom
import { Toast } from 'antd-mobile';
import { act } from 'react';
import { Provider } from 'react-redux';
import { MemoryRouter } from 'react-router';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { AnswerPlaybackContext } from '~/chat/engine/item/answerContexts';
import { AnswerFooterScope } from './AnswerFooterScope';
import { appStore } from '~/chat/engine/store/store';
import { type TestComponent, testAnswer } from '~/chat/render/steps/testAnswer';
import { A2AStateUI } from '~/chat/render/tree/A2AStateUI';

const { draw, find, press, texts, until } = testAnswer();

const question = { question: 'How is it?', taskId: 'task', itemContextId: 'chat' };
const answer: TestComponent[] = [
  ['Markdown', { text: 'Up 3 %【1(0,10)】【2】.\n\n>>>echarts\n{"series":[]}\n<<<\n\nGood.', type: 'final' }],
  ['Feedback', {}],
];
const LIKE = '[name=like]';

let user: string;
let reply: (ok: boolean) => void;
const send = vi.fn(
  () =>
    new Promise((resolve) => {
      reply = (ok) => resolve(Response.json(ok ? { code: 0, data: true } : { code: 500, message: 'no' }));
    }),
);
vi.spyOn(Toast, 'show').mockReturnValue({ close: () => undefined });
const pasteboard = vi.fn(() => true);

beforeEach(() => {
  user = 'ann';
  window.location.hash = '';
  window.zlobject = { shellreq: () => JSON.stringify({ loginname: user }), pasteboard };
  vi.stubGlobal('fetch', send);
  vi.clearAllMocks();
});

const isLiked = () => find(LIKE)?.classList.contains('is-active');

it('copies what one reads, with the reminder', async () => {
  await draw(answer, { _questionInfo: question });
  await press('[name=copy]');
  expect(pasteboard).toHaveBeenCalledWith(
    'Up 3 %.\n\nGood.\n\nAI-generated. Please verify important information',
  );
});

it('colours a vote once the service has taken it, and takes it back without a word', async () => {
  await draw(answer, { _questionInfo: question });
  await press(LIKE);
  await press(LIKE);
  expect(send).toHaveBeenCalledTimes(1);
  await act(async () => reply(false));
  expect(isLiked()).toBe(false);

  await press(LIKE);
  await act(async () => reply(true));
  expect(isLiked()).toBe(true);
  await press(LIKE);
  expect(isLiked()).toBe(false);
  expect(send).toHaveBeenCalledTimes(2);
});

it('shows nobody the vote of another account', async () => {
  await draw(answer, { _questionInfo: question });
  await press(LIKE);
  user = 'bob';
  await act(async () => reply(true));
  expect(isLiked()).toBe(false);

  await press(LIKE);
  await act(async () => reply(true));
  expect(isLiked()).toBe(true);
  user = 'ann';
  await act(async () => void window.dispatchEvent(new Event('focus')));
  expect(isLiked()).toBe(false);
});

it('offers nothing on a shared page', async () => {
  window.location.hash = '#/SharePreview?shareId=1';
  await draw(answer, { _questionInfo: question });
  expect(texts('.orvex-answer-footer-box')).toEqual(['AI-generated. Please verify important information']);
  expect(find('.view-action-icon')).toBeNull();
});

describe('reading aloud', () => {
  const toggleAnswer = vi.fn();
  const playback = {
    supported: true,
    prepare: () => undefined,
    toggleAnswer,
    getAnswerPlayback: () => ({ status: 'idle' as const, hasText: true, canPlay: true }),
  };
  const footer = (id: string) => ({ id, componentName: 'A2A.Feedback' });
  const text = { id: 'text', componentName: 'A2A.Markdown', properties: { text: 'Up.' } };

  it.each([
    [
      'in the last footer of an answer',
      [text, footer('one'), footer('two')],
      '.orvex-answer-footer-box:last-child',
    ],
    ['by itself while there is no footer', [text], 'main'],
  ])('is offered once, %s', async (_name, children, place) => {
    const uiState = { children };
    const page = await drawn(
      <main>
        <Provider store={appStore}>
          <AnswerPlaybackContext value={playback}>
            <AnswerFooterScope answerIndex="7" taskState="completed" uiState={uiState}>
              <MemoryRouter>
                <A2AStateUI state={uiState} taskState="completed" />
              </MemoryRouter>
            </AnswerFooterScope>
          </AnswerPlaybackContext>
        </Provider>
      </main>,
    );
    await until(() => expect(page.querySelectorAll('.answer-speech-button')).toHaveLength(1));
    const button = page.querySelector<HTMLElement>('.answer-speech-button');
    expect(button?.closest('.orvex-answer-footer-box, main')?.matches(place)).toBe(true);
    await act(async () => button?.click());
    expect(toggleAnswer).toHaveBeenCalledWith(
      '7',
      expect.objectContaining({ taskState: 'completed', uiState }),
    );
  });
});
