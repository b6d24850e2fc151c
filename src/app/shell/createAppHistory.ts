import { createPath, UNSAFE_createHashHistory } from 'react-router';
import { newId } from '~/app/base/records/dataHelpers';
import { leavePastLayers, startLayerEntries, stepPastLayers } from '~/app/host/navigation/layerEntries';

/**
 * What pages keep for whoever comes back goes by the key of the entry. The first one, and those that the phone makes by
 * changing the address, have none and would share what they keep.
 */
function nameEntry(): void {
  const state: { key?: string } | null = window.history.state;
  if (state?.key) return;
  window.history.replaceState({ ...state, key: newId() }, '');
}

/** The router's history, which knows pages only: the entries of layers over a page are none of its business. */
export function createAppHistory() {
  nameEntry();
  // Before all others who hear of it.
  window.addEventListener('popstate', nameEntry);
  startLayerEntries();
  const history = UNSAFE_createHashHistory({ v5Compat: true });
  const { push, replace, go, listen } = history;
  const pageNow = () => `${history.location.key} ${createPath(history.location)}`;
  return Object.assign(history, {
    push: (...to: Parameters<typeof push>) => leavePastLayers(() => push(...to)),
    replace: (...to: Parameters<typeof replace>) => leavePastLayers(() => replace(...to)),
    go: (delta: number) => stepPastLayers(() => go(delta)),
    listen: (tell: Parameters<typeof listen>[0]) => {
      let page = pageNow();
      return listen((update) => {
        const former = page;
        page = pageNow();
        if (page !== former || update.action !== 'POP') tell(update);
      });
    },
  });
}
