import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { useAccountScope } from '~/app/net/useAccountScope';
import { useLatest } from '~/app/net/useLatest';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import type { Expert } from '~/work/experts/expertRecords';

interface ExpertList {
  status: 'idle' | 'loading' | 'ready' | 'failed';
  experts: Expert[];
}

interface ExpertListOptions {
  isShown: boolean;
  /** Load once, not each time the list is shown. */
  isKept?: boolean;
}

/** The experts for a list, loaded when it is first shown. */
export function useExpertList({ isShown, isKept = false }: ExpertListOptions) {
  const language = useAppLanguage();
  const { scope } = useAccountScope();
  const latest = useLatest();
  const [attempt, setAttempt] = useState(0);
  const [list, setList] = useState<ExpertList>({ status: 'idle', experts: [] });
  const wanted = useMemo(() => ({ language, scope, attempt }), [language, scope, attempt]);
  const held = useRef<typeof wanted>(undefined);

  useEffect(() => {
    if (!isShown || (isKept && held.current === wanted)) return;
    const isLatest = latest();
    // Another account's or language's experts aren't shown meanwhile.
    const isSame = held.current?.scope === wanted.scope && held.current.language === wanted.language;
    setList(({ experts }) => ({ status: 'loading', experts: isSame ? experts : [] }));
    import('./loadExperts')
      .then(({ loadExperts }) => loadExperts(wanted.language))
      .then(
        (experts) => {
          if (!isLatest()) return;
          held.current = wanted;
          setList({ status: 'ready', experts });
        },
        () => isLatest() && setList({ status: 'failed', experts: [] }),
      );
  }, [isShown, isKept, wanted, latest]);

  const retry = useCallback(() => setAttempt((count) => count + 1), []);
  return {
    experts: list.experts,
    loading: list.status === 'loading',
    error: list.status === 'failed',
    retry,
  };
}
