import { recordOf } from '~/app/base/records/read';

declare global {
  interface Window {
    /** Set by hosts that show menus of lists, but no sheets of ours. */
    __orvexWorkListActionsPageSupported?: boolean;
  }
}

const ANSWER = 'orvex:composer-page-action';

let count = 0;
/** The host shows one menu at a time; what it says of an earlier one counts no more. */
let current: string | undefined;

const handler = () => window.webkit?.messageHandlers?.orvexRemake;

export const canShowHostMenu = (): boolean =>
  !!window.__orvexWorkListActionsPageSupported && !!handler()?.postMessage;

/** Tells once which entry was chosen, or nothing. Gives the way to take the menu back; undefined when there is none. */
export function showHostMenu(menu: object, onEnd: (chosen?: unknown) => void): (() => void) | undefined {
  const menuId = `work-menu-${Date.now()}-${(count += 1)}`;
  let isAnswered = false;
  const listen = ({ detail }: CustomEventInit<unknown>) => {
    const { action, menuId: closed, selection } = recordOf(detail);
    const { kind, menuId: chosenIn, actionId } = recordOf(selection);
    if (current !== menuId || isAnswered) return;
    const isChoice = action === 'select' && kind === 'work-list-actions' && chosenIn === menuId;
    if (!isChoice && !(action === 'close' && closed === menuId)) return;
    isAnswered = true;
    onEnd(isChoice ? actionId : undefined);
  };
  current = menuId;
  window.addEventListener(ANSWER, listen);
  try {
    const state = { kind: 'work-list-actions', menuId, ...menu };
    handler()?.postMessage?.({ action: 'composerAddPage', visible: true, state });
  } catch {
    window.removeEventListener(ANSWER, listen);
    return undefined;
  }
  return () => {
    window.removeEventListener(ANSWER, listen);
    if (current !== menuId) return;
    current = undefined;
    if (isAnswered) return;
    try {
      handler()?.postMessage?.({ action: 'composerAddPage', visible: false, menuId });
    } catch {
      // The host has lost it already.
    }
  };
}
