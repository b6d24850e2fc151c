import { useState } from 'react';
import { useLocation, useNavigate, useNavigationType, useParams } from 'react-router';
import { recordOf } from '~/app/base/records/read';
import {
  type AuxiliaryScope,
  type MainScope,
  meetingPageMemory,
  type MeetingScopeView,
} from './meetingPageMemory';

const NEW_VIEW: MeetingScopeView = {
  filters: { type: '', timeMode: 'all', customStartDate: '', customEndDate: '' },
  displayMode: 'list',
};

const isAuxiliary = (scope: unknown): scope is AuxiliaryScope => scope === 'ai' || scope === 'network';

interface MeetingPageView {
  /** The main list, also while one stands open that lies behind it. */
  tab: MainScope;
  scope: MainScope | AuxiliaryScope;
  view: MeetingScopeView;
  changeView: (change: Partial<MeetingScopeView>) => void;
  selectScope: (scope: MainScope | AuxiliaryScope) => void;
}

/** Which list the page shows, and how. The address names the auxiliary ones, so that one can step back from them. */
export function useMeetingPageView(): MeetingPageView {
  const { meetingId } = useParams();
  const { key, search, state } = useLocation();
  const isStepBack = useNavigationType() === 'POP';
  const navigate = useNavigate();
  const [page, setPage] = useState(() => {
    const { tab, views } = meetingPageMemory();
    return { arrival: '', tab, views, aside: undefined as AuxiliaryScope | undefined };
  });
  const change = (next: Partial<typeof page>) => {
    const changed = { ...page, ...next };
    Object.assign(meetingPageMemory(), { tab: changed.tab, views: changed.views });
    setPage(changed);
  };

  // A meeting lies over the list, which stays what it was.
  if (!meetingId && page.arrival !== key) {
    const wantsUploads = recordOf(state).uploadRecords === true;
    const wanted = wantsUploads ? undefined : new URLSearchParams(search).get('view');
    const aside = isAuxiliary(wanted) ? wanted : undefined;
    const isAsked = wantsUploads && (!isStepBack || !page.tab);
    change({ arrival: key, aside, tab: isAsked || aside === 'network' ? 'uploads' : page.tab });
  }

  const { tab = 'mine', aside, views } = page;
  const scope = aside ?? tab;
  const view = views[scope] ?? NEW_VIEW;

  const selectScope = (next: typeof scope) => {
    if (next === scope) return;
    const query = new URLSearchParams(search);
    if (isAuxiliary(next)) query.set('view', next);
    else {
      query.delete('view');
      change({ tab: next, aside: undefined });
    }
    const address = `${query}`;
    if (address !== `${new URLSearchParams(search)}`)
      void navigate({ pathname: '/meeting', search: address }, { replace: !!aside });
  };
  return {
    tab,
    scope,
    view,
    changeView: (next) => change({ views: { ...views, [scope]: { ...view, ...next } } }),
    selectScope,
  };
}
