// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { getDigitalHumanProfile } from './digitalHumanApi';

afterEach(() => void vi.unstubAllGlobals());

const refusal = (code?: number) => Response.json({ success: false, code, data: null });

it.each([
  ['an empty record', () => Response.json({ code: 0, data: {} }), null],
  ['a refusal', () => refusal(), null],
  ['a refusal with a code of its own', () => refusal(11004), null],
  ['404', () => new Response('{}', { status: 404 }), null],
  // Whoever took these for "no card" would save an empty one over it.
  ['trouble in an envelope', () => refusal(500), 'failed'],
  ['trouble', () => new Response('{}', { status: 500 }), 'failed'],
])('tells an advisor without a card from a failure: %s', async (_name, answer, expected) => {
  vi.stubGlobal('fetch', async () => answer());
  expect(await getDigitalHumanProfile().catch(() => 'failed')).toBe(expected);
});
