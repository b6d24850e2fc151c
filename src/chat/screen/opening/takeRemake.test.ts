// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { appStore } from '~/chat/engine/store/store';
import { openRemakeChat } from '~/chat/session/openRemakeChat';
import { takeRemake } from './takeRemake';

const navigate = vi.fn();
const read = () => appStore.getState().a2a;

beforeEach(() => {
  navigate.mockClear();
  delete window.webkit;
  delete window.__orvexRemakePayload;
});

it('carries a prompt into the chat once', () => {
  const context = { source: 'link-remake', autoFocus: false };
  expect(openRemakeChat({ prompt: '换个标题', navigate, context })).toBe(false);
  expect(navigate).toHaveBeenCalledWith(expect.stringMatching(/^\/zoltGPT\/true\?remake=\d+$/));
  expect(takeRemake()).toBe(false);
  expect(read()).toMatchObject({ pendingPrompt: '换个标题', orvexConfigs: { chatMode: '12' } });
  expect(takeRemake()).toBeUndefined();
});

it('takes files of the signed-in account only', () => {
  const context = { fileAttachments: [{ fileId: 'f', fileName: 'a.pdf' }] };
  for (const [filesOwner, count] of [
    ['somebody', 0],
    ['device', 1],
  ] as const) {
    openRemakeChat({ prompt: '看看', navigate, context: { ...context, filesOwner } });
    takeRemake();
    expect(read().chatDoc.files).toHaveLength(count);
  }
});

it.each([
  ['the host takes', '看看', () => true, true, 0],
  [
    'the host refuses',
    '看看',
    () => {
      throw new Error('gone');
    },
    false,
    1,
  ],
  ['nobody has written', '  ', () => true, false, 0],
])('hands over what %s', (_name, prompt, postMessage, isTaken, pages) => {
  window.webkit = { messageHandlers: { orvexRemake: { postMessage } } };
  expect(openRemakeChat({ prompt, navigate })).toBe(isTaken);
  expect(navigate).toHaveBeenCalledTimes(pages);
});
