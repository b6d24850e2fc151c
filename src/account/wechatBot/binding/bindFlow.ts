import type { WxBindSession, WxBot, WxQrCode, WxQrStatus } from '../wxBotApi';

/** How far the binding of a bot to the reader's WeChat has got. */
export interface BindFlow {
  /**
   * idle, provisioning, starting, generating, waitScan, scanned, expired or failed; else a step that only the service
   * knows
   */
  step: string;
  /** Where it failed. */
  failedStep: string;
  sessionId: string;
  /** The token of the code to scan, and the link in it. */
  qrcode: string;
  bindUrl: string;
  /** The reader has agreed in WeChat, and the cloud takes note of it. */
  awaitingCompletion: boolean;
  /** It has worked. */
  boundConfirmed: boolean;
  pollFailures: number;
  /** As last read: null for a reader without one, undefined as long as nobody knows. */
  bot?: WxBot | null;
  /** The reader waits for the bot to be read. */
  isReading: boolean;
}

export const restingFlow: BindFlow = {
  step: 'idle',
  failedStep: '',
  sessionId: '',
  qrcode: '',
  bindUrl: '',
  awaitingCompletion: false,
  boundConfirmed: false,
  pollFailures: 0,
  isReading: false,
};

/** What the service is to be asked next. "recovery" is asked when polls have failed again and again. */
export type BindQuestion = 'bot' | 'start' | 'session' | 'code' | 'codeStatus' | 'recovery';

export type BindEvent =
  | { type: 'opened' | 'started' | 'regenerated' }
  | { type: 'unanswered'; question: BindQuestion }
  | { type: 'session'; reply: WxBindSession }
  | { type: 'code'; reply: WxQrCode }
  | { type: 'codeStatus'; reply: WxQrStatus }
  | { type: 'recovery'; session?: WxBindSession; bot?: WxBot | null }
  /** Read for the reader, or beside the binding. */
  | { type: 'bot'; bot: WxBot | null };

interface BindTurn {
  flow: BindFlow;
  /** To be said once. */
  notice?: 'bound' | 'failed';
}

/** A single lost answer means nothing. */
const MOST_FAILURES = 3;

const isAt = (bot: WxBot | null | undefined, state: string) =>
  bot?.uiState === state || bot?.bindStatus === state;
export const isDisconnected = (bot: WxBot | null | undefined) => isAt(bot, 'disconnected');
export const isBound = (bot: WxBot | null | undefined) =>
  isAt(bot, 'bound') && bot?.uiState !== 'failed' && !isDisconnected(bot);

export function questionOf(flow: BindFlow): BindQuestion | undefined {
  const { step, sessionId, qrcode, bindUrl, awaitingCompletion, pollFailures, isReading } = flow;
  if (step === 'idle') return isReading ? 'bot' : undefined;
  if (step === 'expired' || step === 'failed') return undefined;
  if (!sessionId) return 'start';
  if (pollFailures >= MOST_FAILURES) return 'recovery';
  if (awaitingCompletion) return 'session';
  if (step === 'generating' || step === 'waitScan') return qrcode && bindUrl ? 'codeStatus' : 'code';
  return step === 'scanned' && qrcode ? 'codeStatus' : 'session';
}

const fail = (flow: BindFlow, failedStep: string): BindTurn => ({
  flow: { ...flow, step: 'failed', failedStep, awaitingCompletion: false },
  notice: 'failed',
});

/** Nothing that was read before counts any more. */
const complete = (notice?: 'bound'): BindTurn => ({
  flow: { ...restingFlow, boundConfirmed: true, isReading: true },
  notice,
});

const stepsByState: Record<string, string | undefined> = {
  provisioning: 'provisioning',
  starting: 'starting',
  waiting_qrcode: 'generating',
  waiting_scan: 'waitScan',
  applying_credentials: 'scanned',
  waiting_runtime_ready: 'scanned',
};

function stepOf({ uiState, step, message, qrcode, qrUrl }: WxBindSession): string {
  const known = stepsByState[uiState];
  if (known) return known;
  if (step === 'provisioning' && message.includes('config reload callback')) return 'starting';
  return step === 'waitScan' && !qrcode && !qrUrl ? 'generating' : step;
}

function failurePlace(step: string): string {
  if (step === 'scanned') return 'waitScan';
  return ['starting', 'generating', 'waitScan'].includes(step) ? step : 'provisioning';
}

function takeSession(flow: BindFlow, reply: WxBindSession): BindTurn {
  const { uiState, bindStatus, step } = reply;
  if (uiState === 'bound' || bindStatus === 'bound' || step === 'confirmed') return complete('bound');
  if ([uiState, bindStatus, step].includes('failed')) return fail(flow, failurePlace(flow.step));
  if (uiState === 'disconnected') return { flow: { ...restingFlow, isReading: true } };
  const sessionId = reply.sessionId || flow.sessionId;
  // There is nothing to follow.
  if (!sessionId) return fail(flow, 'provisioning');
  return {
    flow: {
      ...flow,
      sessionId,
      qrcode: reply.qrcode || flow.qrcode,
      bindUrl: reply.qrUrl || flow.bindUrl,
      pollFailures: 0,
      awaitingCompletion: flow.awaitingCompletion && step === 'scanned',
      step: stepOf(reply) || flow.step,
    },
  };
}

function takeCode(flow: BindFlow, { qrcode, url, qrUrl }: WxQrCode): BindTurn {
  const bindUrl = url || qrUrl;
  if (qrcode && bindUrl) return { flow: { ...flow, qrcode, bindUrl, step: 'waitScan' } };
  // A service that has only just got ready is asked a second time, by the next step.
  return flow.step === 'generating' ? { flow: { ...flow, step: 'waitScan' } } : fail(flow, 'generating');
}

function takeCodeStatus(flow: BindFlow, { qrStatus, step }: WxQrStatus): BindTurn {
  const next = { ...flow, pollFailures: 0 };
  if (qrStatus === 'expired') return { flow: { ...next, step: 'expired' } };
  if (qrStatus === 'confirmed') return { flow: { ...next, step: 'scanned', awaitingCompletion: true } };
  return { flow: qrStatus === 'scaned' || step === 'scanned' ? { ...next, step: 'scanned' } : next };
}

/** A bot that wasn't bound and now is tells as well as its session that the binding has worked. */
function takeBot(flow: BindFlow, bot: WxBot | null): BindTurn {
  const before = flow.bot;
  const next = { ...flow, bot, isReading: false };
  if (flow.step === 'idle' || before === undefined || isBound(before)) return { flow: next };
  if (isBound(bot)) return complete();
  // A bot that has only now been made isn't connected yet.
  const isLost = isDisconnected(bot) && isAt(before, 'unbound');
  return { flow: isLost ? { ...restingFlow, bot } : next };
}

function recover(flow: BindFlow, session?: WxBindSession, bot?: WxBot | null): BindTurn {
  if (session) return takeSession(flow, session);
  if (!bot || isAt(bot, 'failed')) return fail(flow, 'waitScan');
  // The one that is to be replaced says nothing about its successor.
  if (isBound(bot) && !isBound(flow.bot)) return complete('bound');
  return { flow: { ...flow, bot, pollFailures: 0 } };
}

function goWithout(flow: BindFlow, question: BindQuestion): BindTurn {
  if (question === 'bot') return { flow: { ...flow, isReading: false } };
  if (question === 'start') return fail(flow, 'provisioning');
  if (question === 'code') return fail(flow, 'generating');
  if (flow.step === 'provisioning' || flow.step === 'starting') return fail(flow, flow.step);
  return { flow: { ...flow, pollFailures: flow.pollFailures + 1 } };
}

/** What an event makes of a binding. Answers to what isn't asked any more change nothing. */
export function advanceBinding(flow: BindFlow, event: BindEvent): BindTurn {
  const question = questionOf(flow);
  switch (event.type) {
    case 'opened':
      return { flow: { ...restingFlow, isReading: true } };
    case 'started':
      return { flow: { ...restingFlow, bot: flow.bot, step: 'provisioning' } };
    case 'regenerated':
      return { flow: { ...flow, step: 'generating', qrcode: '', bindUrl: '' } };
    case 'bot':
      return takeBot(flow, event.bot);
    case 'unanswered':
      return question === event.question ? goWithout(flow, question) : { flow };
    case 'session':
      return question === 'start' || question === 'session' ? takeSession(flow, event.reply) : { flow };
    case 'code':
      return question === 'code' ? takeCode(flow, event.reply) : { flow };
    case 'codeStatus':
      return question === 'codeStatus' ? takeCodeStatus(flow, event.reply) : { flow };
    case 'recovery':
      return question === 'recovery' ? recover(flow, event.session, event.bot) : { flow };
  }
}
