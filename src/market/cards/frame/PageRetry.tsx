import {
  createContext,
  type ReactNode,
  useContext,
  useEffect,
  useEffectEvent,
  useMemo,
  useRef,
  useState,
} from 'react';

const PageRetryContext = createContext({ attempt: 0, retryAll: () => {} });

/** Some sections aren't there when they fail, and have no button. Whoever presses that of another asks for them too. */
export function PageRetry({ children }: { children: ReactNode }) {
  const [attempt, setAttempt] = useState(0);
  const page = useMemo(() => ({ attempt, retryAll: () => setAttempt((count) => count + 1) }), [attempt]);
  return <PageRetryContext value={page}>{children}</PageRetryContext>;
}

/** Has `retry` called with those of the other sections, and returns what calls them all. */
export function usePageRetry(retry: () => void): () => void {
  const { attempt, retryAll } = useContext(PageRetryContext);
  const begun = useRef(attempt);
  const again = useEffectEvent(retry);
  useEffect(() => {
    if (begun.current === attempt) return;
    begun.current = attempt;
    again();
  }, [attempt]);
  return retryAll;
}
