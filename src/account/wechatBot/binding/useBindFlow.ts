import { useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useSaveSuccessToast } from '~/ui/useSaveSuccessToast';
import { wxBotApi } from '../wxBotApi';
import {
  advanceBinding,
  type BindEvent,
  type BindFlow,
  type BindQuestion,
  questionOf,
  restingFlow,
} from './bindFlow';

const POLL_MS = 2000;

type Answers = Record<BindQuestion, (flow: BindFlow) => Promise<BindEvent>>;

const unknown = () => undefined;

const readBot = async (): Promise<BindEvent> => ({ type: 'bot', bot: await wxBotApi.getBot() });

const answers: Answers = {
  bot: () => wxBotApi.getSession().then(readBot),
  start: async () => ({ type: 'session', reply: await wxBotApi.bindStart() }),
  session: async ({ sessionId }) => ({ type: 'session', reply: await wxBotApi.getBindSession(sessionId) }),
  code: async ({ sessionId }) => ({ type: 'code', reply: await wxBotApi.createBindQrCode(sessionId) }),
  codeStatus: async ({ sessionId, qrcode }) => ({
    type: 'codeStatus',
    reply: await wxBotApi.checkBindQrStatus(sessionId, qrcode),
  }),
  recovery: async ({ sessionId }) => {
    const [session, bot] = await Promise.all([
      wxBotApi.getBindSession(sessionId).catch(unknown),
      wxBotApi.getBot().catch(unknown),
    ]);
    return { type: 'recovery', session, bot };
  },
};

type Tell = (event: BindEvent) => void;

/** Asks, and some seconds after each answer again. Returns its end, after which nobody hears of an answer. */
function keepAsking(ask: () => Promise<BindEvent | undefined>, tell: Tell, firstPauseMs = POLL_MS) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isWanted = true;
  const askAfter = (pauseMs: number) => {
    timer = setTimeout(async () => {
      const event = await ask();
      if (!isWanted) return;
      askAfter(POLL_MS);
      if (event) tell(event);
    }, pauseMs);
  };
  askAfter(firstPauseMs);
  return () => {
    isWanted = false;
    clearTimeout(timer);
  };
}

/** Follows a binding for as long as its dialog is open. */
export function useBindFlow(isOpen: boolean): { flow: BindFlow; tell: Tell } {
  const [flow, setFlow] = useState(restingFlow);
  /** Answers come faster than renders. */
  const latest = useRef(flow);
  const praise = useSaveSuccessToast({ contentKey: 'wx-bot.confirmed' });
  const complain = useSaveSuccessToast({ contentKey: 'wx-bot.error', icon: 'fail' });
  const tell = useCallback<Tell>(
    (event) => {
      const turn = advanceBinding(latest.current, event);
      latest.current = turn.flow;
      setFlow(turn.flow);
      if (turn.notice === 'bound') praise();
      if (turn.notice === 'failed') complain();
    },
    [praise, complain],
  );
  // What was last seen stays while the dialog goes away. Before it is asked about again, it is gone.
  useLayoutEffect(() => {
    if (isOpen) tell({ type: 'opened' });
  }, [isOpen, tell]);

  const { step, awaitingCompletion, sessionId, qrcode } = flow;
  const question = isOpen ? questionOf(flow) : undefined;
  useEffect(() => {
    if (!question) return undefined;
    const ask = () =>
      answers[question](latest.current).catch((): BindEvent => ({ type: 'unanswered', question }));
    return keepAsking(ask, tell, question === 'session' || question === 'codeStatus' ? POLL_MS : 0);
  }, [question, step, sessionId, qrcode, tell]);

  const isUnderWay = isOpen && step !== 'idle';
  useEffect(() => {
    if (!isUnderWay) return undefined;
    return keepAsking(() => readBot().catch(unknown), tell);
  }, [isUnderWay, step, awaitingCompletion, tell]);
  return { flow, tell };
}
