import { Suspense, useEffect, useState } from 'react';
import { ErrorCatcher } from '~/ui/ErrorCatcher';
import { lazyComponent } from '~/ui/lazyComponent';

const AnnouncementPopups = lazyComponent(() =>
  import('./AnnouncementPopups').then((m) => m.AnnouncementPopups),
);

/** Whoever opens the page wants to ask something: the message box comes first. */
const PATIENCE_MS = 600;

interface AnnouncementsProps {
  /** A conversation, or the person it is with, is still loading: nothing may cover the page yet. */
  isBusy: boolean;
}

/** The notice or the campaigns that may open over the chat page. */
export function Announcements({ isBusy }: AnnouncementsProps) {
  const [isTime, setIsTime] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setIsTime(true), PATIENCE_MS);
    return () => clearTimeout(timer);
  }, []);
  return (
    isTime && (
      <ErrorCatcher fallback={() => null}>
        <Suspense>
          <AnnouncementPopups isBusy={isBusy} />
        </Suspense>
      </ErrorCatcher>
    )
  );
}
