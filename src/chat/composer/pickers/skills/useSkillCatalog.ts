import { useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { watchAccount } from '~/app/net/accountScope';
import { emptySkillCatalog, loadSkillCatalog, type SkillCatalog } from '~/chat/session/skillCatalog';
import { getSkillScopeKey } from '~/chat/session/skillScope';
import { SKILL_CATALOG_UPDATED_EVENT, type SkillCatalogChange } from '~/chat/skills/skillCatalogEvents';

/** The account or its skills are no longer those that the catalogue was read for. */
export interface CatalogRetirement {
  accountChanged: boolean;
  change?: SkillCatalogChange;
}

interface CatalogView {
  data: SkillCatalog;
  loading: boolean;
  error: unknown;
}

const IDLE: CatalogView = { data: emptySkillCatalog, loading: false, error: null };
const LOADING: CatalogView = { ...IDLE, loading: true };

/** Identity, epoch and whether it may be read; what follows counts the changes of the skills. */
const accountOf = (scopeKey: string) => JSON.stringify((JSON.parse(scopeKey) as unknown[]).slice(0, 3));

interface SkillCatalogOptions {
  /** Load now, and again whenever the catalogue has retired. */
  active?: boolean;
  onRetire?: (retirement: CatalogRetirement) => void;
}

/** The user's skills for a picker. Several pickers share one request. */
export function useSkillCatalog({ active = false, onRetire }: SkillCatalogOptions = {}) {
  const [scopeKey, setScopeKey] = useState(getSkillScopeKey);
  const [view, setView] = useState(active ? LOADING : IDLE);
  /** What the hook stands for outside of its drawings; null once it has gone. */
  const heldKey = useRef<string | null>(scopeKey);
  const flight = useRef<Promise<SkillCatalog | null>>(undefined);
  const notify = useRef(onRetire);
  useLayoutEffect(() => {
    notify.current = onRetire;
  });

  const isCurrent = useCallback(() => heldKey.current === getSkillScopeKey(), []);

  const load = useCallback((): Promise<SkillCatalog | null> => {
    if (!isCurrent()) return Promise.resolve(null);
    if (flight.current) return flight.current;
    setView(LOADING);
    const settle = (next: CatalogView) => {
      if (flight.current !== own) return false;
      flight.current = undefined;
      const isWanted = isCurrent();
      setView(isWanted ? next : IDLE);
      return isWanted;
    };
    const own: Promise<SkillCatalog | null> = loadSkillCatalog().then(
      (data) => (settle({ ...IDLE, data }) ? data : null),
      (error: unknown) => {
        settle({ ...IDLE, error });
        return null;
      },
    );
    flight.current = own;
    return own;
  }, [isCurrent]);

  useEffect(() => {
    heldKey.current = scopeKey;
    const check = (event?: CustomEvent<SkillCatalogChange>) => {
      const next = getSkillScopeKey();
      if (next === heldKey.current) return;
      const accountChanged = accountOf(next) !== accountOf(scopeKey);
      heldKey.current = next;
      flight.current = undefined;
      setView(IDLE);
      setScopeKey(next);
      notify.current?.({ accountChanged, ...(event && { change: event.detail }) });
    };
    const follow = (event: Event) => check(event as CustomEvent<SkillCatalogChange>);
    // The account may have changed between the first drawing and now.
    check();
    const unwatch = watchAccount(() => check());
    window.addEventListener(SKILL_CATALOG_UPDATED_EVENT, follow);
    return () => {
      unwatch();
      window.removeEventListener(SKILL_CATALOG_UPDATED_EVENT, follow);
      heldKey.current = null;
      flight.current = undefined;
    };
  }, [scopeKey]);

  useEffect(() => {
    if (active) void load();
  }, [active, load, scopeKey]);

  return { ...view, load, isCurrent };
}
