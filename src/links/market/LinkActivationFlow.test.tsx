// @vitest-environment jsdom
import { act } from 'react';
import { MemoryRouter } from 'react-router';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { drawn } from '~/ui/drawn';
import { showToastsIn } from '~/ui/showToast';
import { LinkActivationFlow } from './LinkActivationFlow';

const CARD = {
  digitalHumanId: 5001,
  displayName: '陈昊',
  organizationName: '银行',
  phone: '13800138000',
  avatarUrl: '/a.png',
};
/** What the service does, by the end of the address; each answer serves once, the last one for good. */
let answers: Record<string, (object | number)[]>;
/**
 * Each POST in the order it was made, as the last part of its address, a space and its body, so
 * that one comparison covers both order and content.
 */
let sent: string[];
const onActivated = vi.fn();

/**
 * Finds the answer by method and last part of the address, as in "GET digital-human". A number
 * becomes a response with that status, anything else the data of a successful one; what a test
 * does not list is answered with `true`.
 */
const reply = (url: string, method = 'GET') => {
  const name = `${method} ${url.replace(/^.*\//, '')}`;
  const known = answers[name] ?? [true];
  // With [500, CARD] the first request takes 500 away, and CARD then stays for every later one.
  const answer = known.length > 1 ? known.shift() : known[0];
  if (typeof answer === 'number') return new Response('{}', { status: answer });
  return Response.json({ code: 0, success: true, data: answer });
};

beforeEach(() => {
  vi.useFakeTimers();
  initTranslations('en-US');
  sent = [];
  Element.prototype.scrollIntoView = vi.fn();
  onActivated.mockReset();
  vi.stubGlobal('fetch', async (url: string, { method, body }: RequestInit = {}) => {
    if (method === 'POST') sent.push(`${url.replace(/^.*\//, '')} ${String(body)}`);
    return reply(url, method);
  });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const settle = (ms = 0) => act(() => vi.advanceTimersByTimeAsync(ms));
const field = () => document.querySelector('input')!;
const said = () => document.querySelector('[role=alert], [role=status]')?.textContent;

async function type(text: string) {
  await act(async () => {
    // React puts a value setter of its own on the input to notice changes. The setter of the
    // prototype goes past it, so the event below counts as a change and runs `onChange`.
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set?.call(field(), text);
    field().dispatchEvent(new Event('input', { bubbles: true }));
  });
}
async function press(text: string) {
  const button = [...document.querySelectorAll('button')].find(({ textContent }) => textContent === text);
  await act(async () => button!.click());
  await settle();
}

/**
 * Leads to the third step and taps its button once within the pause, which must neither say nor
 * send anything.
 */
async function openForm(service: typeof answers) {
  answers = service;
  // The address forces the dialog open, whatever `hasJustActivated` says after an earlier test.
  await drawn(
    <MemoryRouter initialEntries={['/link?activation=always']}>
      <LinkActivationFlow onActivated={onActivated} />
    </MemoryRouter>,
  );
  await press('Next');
  await press('Next');
  // The second tap of a double one.
  await press('Complete and activate');
  expect([said(), sent]).toEqual([undefined, []]);
  // Lets the pause after the last step run out, so that the next tap counts.
  await settle(500);
}

it('keeps what the stored card has besides, whenever it comes', async () => {
  // The first read fails and a later one brings the card. Phone and picture then come from it,
  // name and organization from the form: " Alex " is trimmed, and the organization nobody typed
  // stays empty.
  await openForm({ 'GET digital-human': [500, CARD] });
  await type(' Alex ');
  await press('Complete and activate');
  const { phone, avatarUrl } = CARD;
  const card = { displayName: 'Alex', organizationName: '', phone, avatarUrl };
  expect(sent).toEqual([`digital-human ${JSON.stringify(card)}`, 'enable {}']);
  expect(said()).toBe('Card saved. Entering LINK-Client Outreach.');
  expect(onActivated).not.toHaveBeenCalled();
  // The message of success stands for a while before `onActivated` is called.
  await settle(600);
  expect(onActivated).toHaveBeenCalledOnce();
});

it('saves nothing over a card that can’t be read', async () => {
  // A single answer serves for good, so every read fails. Saving now would drop the stored phone
  // and picture, hence neither request may go out.
  await openForm({ 'GET digital-human': [500] });
  await type('Alex');
  await press('Complete and activate');
  expect(said()).toBe('Unable to save the card or activate LINK. Please try again.');
  expect(sent).toEqual([]);
});

it('begins with the stored card, wants a name, and saves the card again when the activation has failed', async () => {
  // Only the first activation fails. The second attempt starts over with the card, which makes
  // four requests and not three.
  await openForm({ 'GET digital-human': [CARD], 'POST enable': [500, {}] });
  expect(field().value).toBe('陈昊');
  await type('  ');
  await press('Complete and activate');
  expect([said(), document.activeElement]).toEqual(['Please provide your name or nickname.', field()]);
  expect(sent).toEqual([]);
  await type('陈老师');
  expect(said()).toBeUndefined();
  await press('Complete and activate');
  await press('Complete and activate');
  expect(sent.map((one) => one.split(' ')[0])).toEqual([
    'digital-human',
    'enable',
    'digital-human',
    'enable',
  ]);
  expect(said()).toContain('Card saved');
});

it.each([
  [{}, 'LINK-Client Outreach activated'],
  [500, 'Unable to save the card or activate LINK. Please try again.'],
])('tells also who has left meanwhile how it has ended (%s)', async (answer, words) => {
  await openForm({ 'GET digital-human': [CARD], 'POST enable': [answer] });
  const told: string[] = [];
  // `push` returns the new length, which is at least 1, so the listener answers `true` to each
  // toast.
  const undo = showToastsIn((text) => !!told.push(text));
  // Has to be taken before the next stub replaces it, as that one only delays and then asks this
  // one.
  const answerNow = fetch;
  vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) => {
    await new Promise((resolve) => setTimeout(resolve, 1000));
    return answerNow(...request);
  });
  await press('Complete and activate');
  await drawn(null);
  // Long enough for saving and activating, a second each, after the dialog has gone.
  await settle(3000);
  undo();
  expect(told).toEqual([words]);
});
