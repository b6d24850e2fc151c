import { useEffect, useState } from 'react';
import { isOwnAddress } from '~/app/net/safeFileUrls';
import { useAccountScope } from '~/app/net/useAccountScope';
import { cachedAuthImage, holdAuthImage, loadAuthImage } from './authImageCache';

interface AuthImageState {
  loading: boolean;
  /** Why the last load failed. */
  error?: unknown;
  /** Object URL to show. */
  link?: string;
}

type Outcome = Omit<AuthImageState, 'loading'> & { name?: string };

interface Options {
  /** The address may name another host: that one is asked by the browser, and never sees the session. */
  isOutside?: boolean;
}

/** Loads a picture that the services hand out only with the session. One seen before is there at once. */
export function useAuthImage(address?: string | null, { isOutside = false }: Options = {}): AuthImageState {
  const { epoch } = useAccountScope().scope;
  const [outcome, setOutcome] = useState<Outcome>({});
  // What is in the page already needs no request.
  const isDirect = !!address && (/^(blob|data):/.test(address) || (isOutside && !isOwnAddress(address)));
  const url = isDirect ? '' : address;
  const name = `${epoch} ${url}`;

  useEffect(() => {
    if (!url) return undefined;
    let isShown = true;
    const show = (result: Outcome) => {
      if (isShown) setOutcome({ ...result, name });
    };
    const release = holdAuthImage(url, epoch);
    loadAuthImage(url, epoch).then(
      (link) => show({ link }),
      (error: unknown) => show({ error }),
    );
    return () => {
      isShown = false;
      release();
    };
  }, [url, epoch, name]);

  if (isDirect) return { loading: false, link: address };
  if (!url) return { loading: false };
  const link = cachedAuthImage(url, epoch);
  if (link) return { loading: false, link };
  return outcome.name === name && outcome.error !== undefined
    ? { loading: false, error: outcome.error }
    : { loading: true };
}
