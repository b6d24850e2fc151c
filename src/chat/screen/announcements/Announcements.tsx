import { Suspense, useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import { useSearchParams } from 'react-router';
import { useAccountScope } from '~/app/net/useAccountScope';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import type { NewbieIdentity } from '~/chat/engine/store/newbieIdentity';
import { ErrorCatcher } from '~/ui/ErrorCatcher';
import { lazyComponent } from '~/ui/lazyComponent';
import { getGuideVariant } from '../guide/getGuideVariant';
import { areAdPopupsSuppressed, suppressAdPopups } from './adSuppression';

const AnnouncementPopups = lazyComponent(() =>
  import('./AnnouncementPopups').then((m) => m.AnnouncementPopups),
);

/** Whoever opens the page wants to ask something: the message box comes first. */
const PATIENCE_MS = 600;

type WithIdentity = { newbieIdentity: NewbieIdentity };

/** Newcomers have a guide; for them, and until it is clear who is one, nothing opens. */
function useIsForNewcomer(): boolean {
  const [query] = useSearchParams();
  const isAsked = useSelector(({ newbieIdentity }: WithIdentity) => newbieIdentity.status === 'loading');
  const isTestUser = useSelector(({ newbieIdentity }: WithIdentity) => newbieIdentity.isAbTestUser);
  const isGuided = isTestUser || !!getGuideVariant(query);
  useEffect(() => {
    if (isGuided) suppressAdPopups();
  }, [isGuided]);
  return isAsked || isGuided || areAdPopupsSuppressed();
}

/** Whoever has begun to write isn't interrupted any more. */
function useIsWriting(): boolean {
  const [isWriting, setIsWriting] = useState(false);
  const hasQuestions = useSelector(({ a2a }: ConversationState) => a2a.qaList.length > 0);
  useEffect(() => {
    const isField = (target: unknown) => target instanceof HTMLTextAreaElement;
    const note = ({ target }: Event) => isField(target) && setIsWriting(true);
    if (isField(document.activeElement)) setIsWriting(true);
    document.addEventListener('focusin', note);
    return () => document.removeEventListener('focusin', note);
  }, []);
  return isWriting || hasQuestions;
}

interface AnnouncementsProps {
  /** A conversation, or the person it is with, is still loading: nothing may cover the page yet. */
  isBusy: boolean;
}

/** The notice or the campaigns that may open over the chat page. */
export function Announcements({ isBusy }: AnnouncementsProps) {
  const isForNewcomer = useIsForNewcomer();
  const isWriting = useIsWriting();
  const { scope } = useAccountScope();
  const [isTime, setIsTime] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setIsTime(true), PATIENCE_MS);
    return () => clearTimeout(timer);
  }, []);
  return (
    isTime && (
      <ErrorCatcher fallback={() => null}>
        <Suspense>
          <AnnouncementPopups key={scope.epoch} isQuiet={isBusy || isForNewcomer || isWriting} />
        </Suspense>
      </ErrorCatcher>
    )
  );
}
