/*
 * Plays lists of events through advanceBinding and compares what is left at the end: the flow, the
 * next question and the notices on the way. No service or clock is needed, because the flow is a
 * plain value that each event turns into the next. Small makers build the events, and longer
 * histories are put together from shorter ones. The order within a history matters, since an
 * answer counts only while its question is being asked.
 */
import { describe, expect, it } from 'vitest';
import type { WxBindSession, WxBot } from '../wxBotApi';
import { advanceBinding, type BindEvent, type BindFlow, questionOf, restingFlow } from './bindFlow';

/**
 * Both fields get the same state unless a second is given. The cast stands for the fields that the
 * flow doesn't read.
 */
const bot = (uiState: string, bindStatus = uiState) => ({ uiState, bindStatus }) as WxBot;
/**
 * All but sessionId is empty, so each case names just the field it is about; an empty reply leaves
 * the step as it was.
 */
const session = (reply: Partial<WxBindSession>): BindEvent => ({
  type: 'session',
  reply: {
    sessionId: 's1',
    uiState: '',
    bindStatus: '',
    step: '',
    message: '',
    qrcode: '',
    qrUrl: '',
    ...reply,
  },
});
const codeStatus = (qrStatus: string, step = ''): BindEvent => ({
  type: 'codeStatus',
  reply: { qrStatus, step },
});
const readBot = (state: string): BindEvent => ({ type: 'bot', bot: bot(state) });
/**
 * The two links differ to show which one wins: url goes before qrUrl, so bindUrl becomes "link".
 */
const code: BindEvent = { type: 'code', reply: { qrcode: 'q1', url: 'link', qrUrl: 'other' } };
const noCode: BindEvent = { type: 'code', reply: { qrcode: '', url: '', qrUrl: '' } };
const lost = (question: 'start' | 'session' | 'code' | 'codeStatus'): BindEvent => ({
  type: 'unanswered',
  question,
});
const started: BindEvent = { type: 'started' };
/**
 * Leads from provisioning through generating, where session s1 is known, to waitScan with a code
 * and its link.
 */
const toCode = [started, session({ uiState: 'waiting_qrcode' }), code];
const toConfirmed = [...toCode, codeStatus('confirmed')];
/**
 * Three is the number at which questionOf turns from codeStatus to recovery; the cases cut it down
 * to stay below that.
 */
const threeLost = [lost('codeStatus'), lost('codeStatus'), lost('codeStatus')];

/**
 * Without a state the bot is undefined, as if nothing had answered.
 */
const recovery = (state?: string): BindEvent => ({ type: 'recovery', bot: state ? bot(state) : undefined });
const isBound = session({ uiState: 'bound' });

/** What is left after all of them, and everything that was said on the way. */
function after(events: BindEvent[], earlier?: WxBot | null) {
  // earlier keeps apart null, a reader without a bot, and undefined, a bot that nobody has read
  // yet. takeBot treats the two differently.
  let flow: BindFlow = { ...restingFlow, bot: earlier };
  const notices: string[] = [];
  for (const event of events) {
    const turn = advanceBinding(flow, event);
    ({ flow } = turn);
    if (turn.notice) notices.push(turn.notice);
  }
  // The question is worked out from the last flow only; those in between aren't recorded.
  return { ...flow, asks: questionOf(flow), notices };
}

/**
 * The step goes back to idle once it has worked, so boundConfirmed alone tells this from a flow
 * that never began.
 */
const bound = { step: 'idle', boundConfirmed: true, notices: ['bound'] };
const failedAt = (failedStep: string) => ({
  step: 'failed',
  failedStep,
  asks: undefined,
  notices: ['failed'],
});

type Case = [string, BindEvent[], object, (WxBot | null)?];
/**
 * Expects no notices unless the case names some, so an unexpected one fails the test. Other fields
 * that a case leaves out aren't compared.
 */
const check = (_name: string, events: BindEvent[], expected: object, earlier?: WxBot | null) =>
  expect(after(events, earlier)).toMatchObject({ notices: [], ...expected });

// A lost answer ends the binding at once here, without the patience shown to later polls. The last
// two cases differ only in the earlier bot: with null, "disconnected" belongs to a bot just made,
// while after "unbound" it means a loss and leads back to idle.
describe('the cloud gets ready', () => {
  it.each<Case>([
    ['a refused start', [started, lost('start')], failedAt('provisioning')],
    ['nothing to follow', [started, session({ sessionId: '' })], failedAt('provisioning')],
    ['a state', [started, session({ uiState: 'starting' })], { step: 'starting', asks: 'session' }],
    [
      'a message in place of a state',
      [started, session({ step: 'provisioning', message: 'waits for config reload callback' })],
      { step: 'starting' },
    ],
    ['a wait without a code', [started, session({ step: 'waitScan' })], { step: 'generating', asks: 'code' }],
    ['an unknown step', [started, session({ step: 'warming' })], { step: 'warming', asks: 'session' }],
    ['no news', [started, session({})], { step: 'provisioning', asks: 'session' }],
    ['a lost answer', [started, session({ uiState: 'starting' }), lost('session')], failedAt('starting')],
    ['a lost WeChat', [started, session({ uiState: 'disconnected' })], { step: 'idle', asks: 'bot' }],
    ['a new bot, not connected yet', [started, readBot('disconnected')], { step: 'provisioning' }, null],
    ['a bot that loses WeChat', [started, readBot('disconnected')], { step: 'idle' }, bot('unbound')],
  ])('%s', check);
});

// The first empty code moves generating to waitScan, where the code is asked for once more; the
// second then fails, still under the name generating.
describe('the reader scans', () => {
  it.each<Case>([
    ['a code', toCode, { step: 'waitScan', bindUrl: 'link', asks: 'codeStatus' }],
    ['no code', [...toCode.slice(0, 2), lost('code')], failedAt('generating')],
    ['a code that comes at the second time', [...toCode.slice(0, 2), noCode, code], { step: 'waitScan' }],
    ['an empty code twice', [...toCode.slice(0, 2), noCode, noCode], failedAt('generating')],
    ['scanned', [...toCode, codeStatus('scaned')], { step: 'scanned', asks: 'codeStatus' }],
    ['agreed', toConfirmed, { step: 'scanned', asks: 'session' }],
    ['too late', [...toCode, codeStatus('expired')], { step: 'expired', asks: undefined }],
    [
      'too late, with a new code in the same session',
      [...toCode, codeStatus('expired'), { type: 'regenerated' }],
      { step: 'generating', sessionId: 's1', bindUrl: '', asks: 'code' },
    ],
  ])('%s', check);
});

// Two losses leave the count at 2 and polling goes on. An answer in between sets it to 0, so one
// more loss makes 1 and not 3. A recovery that finds a bot bound from before proves nothing and
// only clears the count.
describe('polls fail', () => {
  it.each<Case>([
    ['twice', [...toCode, ...threeLost.slice(1)], { step: 'waitScan', asks: 'codeStatus' }],
    [
      'never three times in a row',
      [...toCode, ...threeLost.slice(1), codeStatus(''), threeLost[0]],
      { asks: 'codeStatus' },
    ],
    ['three times', [...toCode, ...threeLost], { asks: 'recovery' }],
    ['and nothing answers', [...toCode, ...threeLost, recovery()], failedAt('waitScan')],
    ['and the bot has failed', [...toCode, ...threeLost, recovery('failed')], failedAt('waitScan')],
    ['and the bot is bound', [...toCode, ...threeLost, recovery('bound')], bound],
    [
      'and the bot is still bound as it was before',
      [...toCode, ...threeLost, recovery('bound')],
      { step: 'waitScan', asks: 'codeStatus' },
      bot('bound'),
    ],
  ])('%s', check);
});

// The session's second "bound" comes when the flow is idle and no longer asks for it, so there is
// one notice. A bot that turns from unbound to bound completes the flow without any notice.
describe('WeChat is bound', () => {
  it.each<Case>([
    ['by its session, which says so twice', [...toConfirmed, isBound, isBound], bound],
    [
      'by its bot',
      [...toConfirmed, readBot('unbound'), readBot('bound'), isBound],
      { ...bound, notices: [] },
    ],
    ['by its session, before the bot knows', [...toConfirmed, isBound, readBot('unbound')], bound],
    [
      'no earlier than a bot that was bound before',
      [...toConfirmed, readBot('bound')],
      { asks: 'session' },
      bot('bound'),
    ],
  ])('%s', check);
});
