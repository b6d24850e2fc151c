/*
 * Loads the insight cards and the investment thesis of a security side by side and hands them out
 * as one sorted list. Each request checks the code first and runs under a time limit of its own.
 * When one source fails, what the other brought stays on show, and the failed one is asked again
 * by retry or when the pane becomes active.
 */
import { useEffect, useEffectEvent, useMemo } from 'react';
import { recordOf, textOf } from '~/app/base/records/read';
import { callService } from '~/app/net/callService';
import { joinSignals } from '~/app/net/joinSignals';
import { askTemplate } from '~/market/data/api/askTemplate';
import { insightLanguageHeaders } from '~/market/data/api/getAiInsightDetail';
import { usePaneActivity } from '~/market/data/panes/usePaneActivity';
import { normalizeCode } from '~/market/data/quotes/quoteCells';
import { useLoad } from '~/ui/load/useLoad';
import { type InsightCard, mergeThesisCard, parseInsightCards } from './insightCards';

const PATIENCE_MS = 8000;

/** Both services take nothing else. */
function insightCode(zoltCode: string): string {
  const code = normalizeCode(zoltCode);
  // The code goes into the template query as it is, where a space or a colon would change what is
  // asked. Both loaders are async, so this error arrives as a failed load.
  if (!/^\w+(\.\w+)*$/.test(code)) throw new Error('Invalid stock opportunity zoltCode');
  return code;
}

/** Gives up after a while, and when nobody waits any more. */
async function inTime<T>(given: AbortSignal, ask: (signal?: AbortSignal) => Promise<T>): Promise<T> {
  const limit = new AbortController();
  const timer = setTimeout(() => limit.abort(), PATIENCE_MS);
  const { signal, release } = joinSignals([given, limit.signal]);
  try {
    // The await matters: without it the finally block would clear the timer and release the
    // signals before the answer came.
    return await ask(signal);
  } finally {
    clearTimeout(timer);
    release();
  }
}

const loadCards = async (zoltCode: string, given: AbortSignal): Promise<InsightCard[]> => {
  const code = insightCode(zoltCode);
  return inTime(given, (signal) =>
    callService({
      url: '/api/assets/stock-detail/qarn-kv5/ai-insight/cards',
      params: { zoltCode: code },
      headers: insightLanguageHeaders(),
      useGlobalController: false,
      signal,
      read(data, reply) {
        // Otherwise a reply without a list could pass for a security without cards, with nothing
        // to retry.
        if (!Array.isArray(data)) throw new Error('No list of cards');
        return parseInsightCards(reply);
      },
    }),
  );
};

const loadThesis = async (zoltCode: string, given: AbortSignal): Promise<unknown> => {
  const code = insightCode(zoltCode);
  const reply = await inTime(given, (signal) =>
    askTemplate(`templateId:A302 AND arg:${code}`, {
      signal,
      useGlobalController: false,
    }),
  );
  // mergeThesisCard would drop a refusal in silence; as an error it lets retry ask again.
  if (textOf(recordOf(reply).status).toUpperCase() !== 'SUCCESS') throw new Error('No investment thesis');
  return reply;
};

interface AiInsights {
  cards: InsightCard[];
  loading: boolean;
  error: boolean;
  retry: () => void;
}

/** What an AI has found out about a security. Either source serves alone. */
export function useAiInsightCards(zoltCode: string): AiInsights {
  const key = zoltCode && `insights ${zoltCode}`;
  const cards = useLoad(key, (signal) => loadCards(zoltCode, signal));
  const thesis = useLoad(key, (signal) => loadThesis(zoltCode, signal));
  const merged = useMemo(() => mergeThesisCard(cards.data ?? [], thesis.data), [cards.data, thesis.data]);

  const retry = () => {
    for (const load of [cards, thesis]) if (load.status === 'failed') load.retry();
  };
  // Whoever comes back from a document finds what was missing before.
  const isActive = usePaneActivity();
  // retry is a new function on each render. As a dependency it would run the effect each time and
  // keep asking a service that fails.
  const comeBack = useEffectEvent(retry);
  useEffect(() => {
    if (isActive) comeBack();
  }, [isActive]);

  // One card is enough to hide both states. The error also waits for the thesis, which may still
  // bring a card.
  const hasNone = !merged.length;
  return {
    cards: merged,
    loading: cards.status === 'loading' && hasNone,
    error: cards.status === 'failed' && thesis.status !== 'loading' && hasNone,
    retry,
  };
}
