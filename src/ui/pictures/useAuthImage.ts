import { useEffect, useState } from 'react';
import { cachedAuthImage, holdAuthImage, loadAuthImage } from './authImageCache';

interface AuthImageState {
  loading: boolean;
  /** Why the last load failed. */
  error?: unknown;
  /** Object URL to show. */
  link?: string;
}

type Outcome = Omit<AuthImageState, 'loading'> & { url?: string };

/** Loads a picture that the services hand out only with the session. One seen before is there at once. */
export function useAuthImage(url?: string | null): AuthImageState {
  const [outcome, setOutcome] = useState<Outcome>({});

  useEffect(() => {
    if (!url) return undefined;
    let isShown = true;
    const show = (result: Outcome) => {
      if (isShown) setOutcome(result);
    };
    const release = holdAuthImage(url);
    loadAuthImage(url).then(
      (link) => show({ url, link }),
      (error: unknown) => show({ url, error }),
    );
    return () => {
      isShown = false;
      release();
    };
  }, [url]);

  if (!url) return { loading: false };
  const link = cachedAuthImage(url);
  if (link) return { loading: false, link };
  return outcome.url === url && outcome.error !== undefined
    ? { loading: false, error: outcome.error }
    : { loading: true };
}
