import { getAccountScope, isAccountScopeCurrent } from '~/app/net/accountScope';
import { postDrawerMessage } from '../drawerHost';
import type { SessionListItem } from './SessionListItem';

const RESULT_EVENT = 'orvex:person-dialog-result';

interface DialogResult {
  requestId?: string;
  confirmed?: boolean;
  title?: string;
}

/**
 * Has the host ask, whose drawer is too narrow for the page's own dialogs. Gives the name, or undefined for a no: also
 * when somebody else has signed in meanwhile.
 */
export function askInHostDialog(
  type: 'rename' | 'delete',
  item: SessionListItem,
  scope: 'person' | 'conversation',
): Promise<string | undefined> {
  const requestId = `person-${Date.now()}`;
  const asked = getAccountScope();
  return new Promise((resolve) => {
    const take = (event: Event) => {
      const { detail } = event as CustomEvent<DialogResult | null>;
      if (detail?.requestId !== requestId) return;
      window.removeEventListener(RESULT_EVENT, take);
      resolve(detail.confirmed && isAccountScopeCurrent(asked) ? (detail.title ?? '').trim() : undefined);
    };
    window.addEventListener(RESULT_EVENT, take);
    postDrawerMessage({ action: 'person-dialog', requestId, type, item, scope });
  });
}
