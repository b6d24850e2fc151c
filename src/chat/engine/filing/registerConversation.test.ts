// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { a2aActions } from '../store/a2aSlice';
import { appStore } from '../store/store';
import { conversationChanges } from './conversationChanges';
import { registerConversation, registerMissed } from './registerConversation';

const { dispatch } = appStore;
/** What the service was sent, as "context title". */
let sent: string[] = [];
let isDown = true;

beforeEach(() => {
  sent = [];
  isDown = true;
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  vi.stubGlobal('fetch', async (url: string, { body }: RequestInit) => {
    sent.push(`${url.split('/').pop()} ${(JSON.parse(String(body)) as { title: string }).title}`);
    return Response.json({ code: isDown ? 500 : 200, data: { id: 9 } });
  });
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it.each<[string, string, (contextId: string) => void, string[]]>([
  ['under the name that it got meanwhile', 'a', () => undefined, ['context 茅台', 'rename 白酒']],
  [
    'when another one is on the screen',
    'b',
    () => dispatch(a2aActions.setContextId('next')),
    ['context 茅台', 'rename 白酒'],
  ],
  ['but not once it was deleted', 'c', (id) => conversationChanges.note(id, 'deleted'), []],
])('lists later what could not be registered, %s', async (_name, contextId, meanwhile, calls) => {
  dispatch(a2aActions.setContextId(contextId));
  await registerConversation(appStore, { title: '茅台', type: 0 });
  expect(sent).toEqual(['context 茅台', 'context 茅台']);
  isDown = false;
  sent = [];
  dispatch(a2aActions.setContextSummary({ contextId, summary: '白酒' }));
  meanwhile(contextId);
  await registerMissed(appStore);
  await registerMissed(appStore);
  expect(sent).toEqual(calls);
});
