import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { recordOf } from '~/app/base/records/read';
import { wait } from '~/app/base/wait';
import { isHostApp, openUrl } from '~/app/host/hostBridge';
import { getAccountScope, isPresentIdentity } from '~/app/net/accountScope';
import { useAccountScopeGuard } from '~/app/net/useAccountScope';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';
import type { Connector } from './Connector';
import { connectorsApi } from './connectorsApi';
import { CALLBACK_MESSAGE, CALLBACK_PATH } from './parseOAuthCallback';
import {
  clearPendingAuthorization,
  noteAuthorization,
  readPendingAuthorization,
  savePendingAuthorization,
} from './pendingAuthorization';
import {
  type ConnectorAuthState,
  runConnectorAuthorization,
  VALID_FOR_MS,
} from './runConnectorAuthorization';

interface Flow {
  /** Null in the phone, which shows the pages itself. */
  page: Window | null;
  abort: AbortController;
}

function endFlow(flow: Flow | undefined): void {
  flow?.abort.abort();
  flow?.page?.close();
}

function callbackAddress(): string {
  const address = new URL(window.location.href);
  address.search = '';
  address.hash = CALLBACK_PATH;
  return address.href;
}

const LOOK_LIMIT_MS = 10_000;

/** While the user agrees elsewhere, a look that fails or hangs tells nothing: the next one comes soon, until the deadline. */
const orNotYet = <Answer>(look: Promise<Answer>, notYet: Answer): Promise<Answer> =>
  Promise.race([look, wait(LOOK_LIMIT_MS).then(() => notYet)]).catch(() => notYet);

const patientApi: typeof connectorsApi = {
  ...connectorsApi,
  list: () => orNotYet(connectorsApi.list(), []),
  feishuStatus: (id) => orNotYet(connectorsApi.feishuStatus(id), { status: '', phase: '', appId: '' }),
};

const tellFailure = () => void showToast(translate('connectors.mobile.authFailed'), { icon: 'fail' });

/** One authorization at a time, and the one that was cut off. `onChange` runs when there may be news of the connectors. */
export function useConnectorAuth(onChange: () => void) {
  /** Code of the connector. */
  const [active, setActive] = useState('');
  const [pending, setPending] = useState(readPendingAuthorization);
  const running = useRef<Flow>(undefined);
  const change = useEffectEvent(onChange);

  const forget = useCallback(() => {
    endFlow(running.current);
    running.current = undefined;
    clearPendingAuthorization();
    setPending(undefined);
    setActive('');
  }, []);
  // What was begun ends with its user. Some phones say who that is only after the page has started.
  useAccountScopeGuard(() => (running.current ? forget() : setPending(readPendingAuthorization())));
  useEffect(
    () => () => {
      endFlow(running.current);
      running.current = undefined;
    },
    [],
  );

  useEffect(() => {
    const hear = ({ origin, source, data }: MessageEvent<unknown>) => {
      const page = running.current?.page;
      const { type, success } = recordOf(data);
      if (!page || source !== page || origin !== window.location.origin || type !== CALLBACK_MESSAGE) return;
      if (success === false) {
        forget();
        tellFailure();
      }
      change();
    };
    window.addEventListener('message', hear);
    return () => window.removeEventListener('message', hear);
  }, [forget]);

  const start = async (connector: Pick<Connector, 'connectorCode' | 'auth'>, resume?: ConnectorAuthState) => {
    if (running.current) return;
    const isInHost = isHostApp();
    // Within the tap, or the browser takes it for an advertisement. It keeps its opener, whom the last page tells.
    const page = isInHost ? null : window.open('about:blank', '_blank');
    if (!isInHost && !page) {
      void showToast(translate('connectors.toast.oauth-popup-blocked'));
      return;
    }
    const abort = new AbortController();
    const flow = { page, abort };
    const owner = getAccountScope().identity;
    const isOwner = () => isPresentIdentity(owner);
    const isRunning = () => running.current === flow;
    running.current = flow;
    setActive(connector.connectorCode);
    setPending(undefined);
    noteAuthorization(VALID_FOR_MS);
    try {
      await runConnectorAuthorization({
        connector,
        resume,
        api: patientApi,
        signal: abort.signal,
        redirectUrl: callbackAddress(),
        sameUser: isOwner,
        transport: {
          navigate: (url) => (page ? page.location.replace(url) : openUrl({ url, iswkwebview: 1 })),
          closed: () => !!page?.closed,
        },
        save: (state) => {
          if (!isOwner()) abort.abort();
          else if (isInHost) savePendingAuthorization(state, owner);
        },
      });
      clearPendingAuthorization();
      if (isRunning()) {
        void showToast(translate('connectors.mobile.authSuccess'), { icon: 'success' });
        onChange();
      }
    } catch (error) {
      // Left or cancelled; what was saved serves the next visit, unless it is another user's.
      const isAborted = error instanceof DOMException && error.name === 'AbortError' && isOwner();
      if (!isAborted) clearPendingAuthorization();
      if (!isAborted && isRunning() && isOwner()) tellFailure();
    } finally {
      page?.close();
      if (isRunning()) {
        running.current = undefined;
        setActive('');
      }
    }
  };

  return { active, pending, start, cancel: forget };
}
