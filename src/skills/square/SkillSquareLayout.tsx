import { useCallback, useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Outlet, useLocation, useNavigate } from 'react-router';
import { useIsInternalUser } from '~/account/service/useIsInternalUser';
import type { ScreenProps } from '~/app/base/RouteEntry';
import { recordOf } from '~/app/base/records/read';
import { getAccountScope } from '~/app/net/accountScope';
import { useAccountScopeGuard } from '~/app/net/useAccountScope';
import { showToast } from '~/ui/showToast';
import { type SkillSquare, SkillSquareProvider } from './SkillSquareContext';
import { asSkillTab, type FoundSkill, type SkillTabKey, TAB_KEYS, TAB_TITLES } from './skillTabs';
import { useEnabledSkills } from './useEnabledSkills';
import { type SkillFilter, useSkillList } from './useSkillList';
import { useSkillNotes } from './useSkillNotes';

const NO_FILTER: SkillFilter = { keyword: '', categoryIds: [] };

/** The tab that the address, or the screen before, asks for; once, so that the reader's own choice stays. */
function useActiveTab(isDetail: boolean, isInternalUser: boolean) {
  const { search, state } = useLocation();
  const [active, setActive] = useState<SkillTabKey>('enabled');
  const [taken, setTaken] = useState<SkillTabKey>();
  const wanted = asSkillTab(new URLSearchParams(search).get('tab')) ?? asSkillTab(recordOf(state).initialTab);
  if (!isDetail && wanted && wanted !== taken && (wanted !== 'internal' || isInternalUser)) {
    setTaken(wanted);
    setActive(wanted);
  }
  return [active === 'internal' && !isInternalUser ? 'enabled' : active, setActive] as const;
}

/** Holds the lists of skills for the square and for the page of a skill, so that they outlive the way there and back. */
export function SkillSquareLayout({ embedded = false }: ScreenProps) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const { pathname, search, state } = useLocation();
  const isDetail = /\/detail\/?$/.test(pathname);
  // The market of tools shows people and sources, too.
  const isInSight = !isDetail && (!embedded || new URLSearchParams(search).get('section') === 'skills');
  const isInternalUser = useIsInternalUser();
  const [activeKey, setActive] = useActiveTab(isDetail, isInternalUser);
  const [filter, setFilter] = useState(NO_FILTER);
  const scrollTopByTabRef = useRef<Partial<Record<SkillTabKey, number>>>({});
  useAccountScopeGuard(() => {
    setFilter(NO_FILTER);
    scrollTopByTabRef.current = {};
  });

  const { notes, note } = useSkillNotes();
  const enabledState = useEnabledSkills(activeKey === 'enabled' && isInSight, notes);
  const shown = { ...filter, notes };
  const lists = {
    created: useSkillList('created', { ...shown, isShown: activeKey === 'created' }),
    official: useSkillList('official', { ...shown, isShown: activeKey === 'official' }),
    community: useSkillList('community', { ...shown, isShown: activeKey === 'community' }),
    internal: useSkillList('internal', { ...shown, isShown: activeKey === 'internal' }),
  };
  const activeList = activeKey === 'enabled' ? undefined : lists[activeKey];
  const { status, data } = activeList ?? enabledState;
  // Without rows the list itself says it in the middle of the screen.
  const hasFailedUnseen = status === 'failed' && !!data;
  useEffect(() => {
    if (hasFailedUnseen) void showToast(t('SkillLoadFailed'), { icon: 'fail', duration: 2000 });
  }, [hasFailedUnseen, t]);

  const syncSkillEnabledState = useCallback(
    ({ skill, sourceTab, fromEnabledGroup }: FoundSkill, enabled: boolean, isKept = false) => {
      const group = fromEnabledGroup ?? sourceTab;
      const place = group && { skill, group };
      note(skill.skillId, { state: enabled ? 'on' : 'off', place, leaves: !isKept });
    },
    [note],
  );

  // Always the same, so that lists needn't draw their cards anew.
  const goToSkillDetail = useCallback(
    // The browser keeps what comes along longer than a user is signed in.
    (found: FoundSkill) =>
      void navigate('detail', { state: { ...found, owner: getAccountScope().identity } }),
    [navigate],
  );

  const square: SkillSquare = {
    ...filter,
    embedded,
    tabItems: TAB_KEYS.filter((key) => key !== 'internal' || isInternalUser).map((id) => ({
      id,
      label: t(TAB_TITLES[id]),
    })),
    activeKey,
    setActiveKey: (key) => {
      setActive(key);
      // Whoever comes back from the chat finds the tab that he left.
      const query = new URLSearchParams(search);
      query.delete('tab');
      const place = { search: query.toString() };
      void navigate(place, { replace: true, state: { ...recordOf(state), initialTab: key } });
      // Those that are switched on have no categories to choose from.
      if (key === 'enabled') setFilter(({ keyword }) => ({ keyword, categoryIds: [] }));
    },
    isInternalUser,
    enabledState,
    activeList,
    skillCategoryOptions: activeList?.options ?? [],
    setKeyword: (keyword) => setFilter((before) => ({ ...before, keyword })),
    setCategoryIds: (categoryIds) => setFilter((before) => ({ ...before, categoryIds })),
    scrollTopByTabRef,
    goToSkillDetail,
    syncSkillEnabledState,
  };
  return (
    <SkillSquareProvider value={square}>
      <Outlet />
    </SkillSquareProvider>
  );
}
