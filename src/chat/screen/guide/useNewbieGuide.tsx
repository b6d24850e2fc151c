import { type ReactNode, useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { useSearchParams } from 'react-router';
import { useAccountScopeGuard } from '~/app/net/useAccountScope';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import type { NewbieIdentity } from '~/chat/engine/store/newbieIdentity';
import { beginNewbieTask, completeNewbieTask, fetchNewbieIdentity } from '~/tasks/onboarding/newbieTask';
import { lazyComponent } from '~/ui/lazyComponent';
import type { FillInput, SendQuestion } from '../sending/SendQuestion';
import { getGuideVariant } from './getGuideVariant';
import type { GuideHandlers } from './GuideStart';

const GuideStart = lazyComponent(() => import('./GuideStart').then((m) => m.GuideStart));
const NewbieRewards = lazyComponent(() => import('./NewbieRewards').then((m) => m.NewbieRewards));

interface NewbieGuideOptions {
  /** The page is the home of the assistant. */
  isNewHome: boolean;
  /** A conversation, or the person it is with, is still loading. */
  isBusy: boolean;
  isRevealing: boolean;
  sendQuestion: SendQuestion;
  fillInput: FillInput;
}

/** What changes on the page for somebody who has never asked anything. */
interface NewbieGuide {
  variant: 'A' | 'B' | null;
  /** Nobody knows yet whether the user is new: the start area stays empty. */
  isPending: boolean;
  /** In place of the start screen while a variant is active. */
  startArea: ReactNode;
  /** Popups that announce rewards. */
  popups: ReactNode;
  /** In place of the page's own send. */
  send: SendQuestion;
  /** Told every text of the input bar; absent while nobody listens. */
  onValueChange?: (text: string) => void;
}

type WithIdentity = { newbieIdentity: NewbieIdentity };

export function useNewbieGuide({
  isNewHome,
  isBusy,
  isRevealing,
  sendQuestion,
  fillInput,
}: NewbieGuideOptions): NewbieGuide {
  const [query, setQuery] = useSearchParams();
  const [isSkipped, setSkipped] = useState(false);
  /** The guide that was shown, also when it has done its work. */
  const [guidedBy, setGuidedBy] = useState<'A' | 'B' | null>(null);
  const isKnown = useSelector(({ newbieIdentity }: WithIdentity) => newbieIdentity.status === 'ready');
  const abGroup = useSelector(({ newbieIdentity }: WithIdentity) => newbieIdentity.abGroup);
  const hasQuestions = useSelector(({ a2a }: ConversationState) => a2a.qaList.length > 0);
  const hadQuestions = useRef(hasQuestions);
  const handlers = useRef<GuideHandlers | null>(null);
  const isSeen = useRef(false);

  const wanted = getGuideVariant(query);
  const group = isSkipped ? null : (wanted ?? abGroup);
  const variant = group === 'A' && !isNewHome ? null : group;
  if (variant && variant !== guidedBy) setGuidedBy(variant);

  const { revision } = useAccountScopeGuard(() => {
    setSkipped(false);
    setGuidedBy(null);
  });
  // Before the page is painted: for most users the answer is at hand.
  useLayoutEffect(() => {
    if (isNewHome) void fetchNewbieIdentity();
  }, [isNewHome, revision]);

  useEffect(() => {
    const isFirst = hasQuestions && !hadQuestions.current;
    hadQuestions.current = hasQuestions;
    if (isFirst && guidedBy && !isSkipped && !isBusy && !isRevealing) beginNewbieTask('realtime');
  }, [hasQuestions, guidedBy, isSkipped, isBusy, isRevealing]);

  const skip = () => {
    setSkipped(true);
    completeNewbieTask();
    setQuery(
      (values) => {
        values.delete('guide');
        values.delete('firstTask');
        return values;
      },
      { replace: true },
    );
  };
  const send: SendQuestion = useCallback(
    (question, options) => (handlers.current?.send ?? sendQuestion)(question, options),
    [sendQuestion],
  );
  const tellText = useCallback((text: string) => handlers.current?.onValueChange(text), []);
  const connect = useCallback((next: GuideHandlers) => {
    handlers.current = next;
    return () => {
      handlers.current = null;
    };
  }, []);
  const isFirstTime = useCallback(() => {
    const isFirst = !isSeen.current;
    isSeen.current = true;
    return isFirst;
  }, []);

  return {
    variant,
    isPending: isNewHome && !isSkipped && !wanted && !isKnown,
    startArea: variant && (
      <GuideStart
        variant={variant}
        connect={connect}
        isFirstTime={isFirstTime}
        sendQuestion={sendQuestion}
        fillInput={fillInput}
        onSkip={skip}
      />
    ),
    popups: guidedBy && <NewbieRewards variant={guidedBy} isBusy={isBusy || isRevealing} />,
    send,
    onValueChange: variant ? tellText : undefined,
  };
}
