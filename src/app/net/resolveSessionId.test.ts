// @vitest-environment jsdom
import { afterEach, expect, it } from 'vitest';
import { resolveSessionId } from './resolveSessionId';

afterEach(() => {
  delete window.zlobject;
  window.history.replaceState(null, '', '/');
});

it.each<[string, unknown, string]>([
  ['plain text', ' host-id ', 'host-id'],
  ['JSON text around a record', '{"data":{"sessionId":" inner "}}', 'inner'],
  ['quoted text', '"quoted"', 'quoted'],
  ['a record with an empty member first', { sessionId: '', agentsessionid: 'agent' }, 'agent'],
  ['broken JSON', '{half', '{half'],
  ['a list', '["host-id"]', 'from-address'],
  ['nothing', '', 'from-address'],
])('reads %s from the host', (_name, reply, id) => {
  window.history.replaceState(null, '', '/?zolt.sessionid=from-address');
  window.zlobject = { shellreq: () => reply };
  expect(resolveSessionId()).toBe(id);
});

it('has no session without host and address', () => {
  expect(resolveSessionId()).toBe('');
});
