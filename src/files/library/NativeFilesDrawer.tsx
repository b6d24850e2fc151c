import { useEffect, useState } from 'react';
import { recordOf, textOf } from '~/app/base/records/read';
import { filesOwnerId } from '../store/filesOwnerId';
import { FilesDrawer } from './FilesDrawer';

function readScope() {
  const query = new URLSearchParams(window.location.hash.split('?')[1]);
  let scope: unknown;
  try {
    scope = JSON.parse(query.get('scope') ?? '');
  } catch {
    // Shows the root of the cloud.
  }
  const { source, path } = recordOf(scope);
  return {
    source: source === 'local' ? 'local' : 'cloud',
    path: textOf(path),
    owner: filesOwnerId(),
  } as const;
}

const tellHost = (message: object): void =>
  void window.webkit?.messageHandlers?.orvexAssistantDrawer?.postMessage?.(message);

/** The page in the host's own drawer: it only says what the user chose. */
export function NativeFilesDrawer() {
  const [state, setState] = useState(() => ({ scope: readScope(), count: 0 }));
  useEffect(() => {
    const refresh = () => setState(({ count }) => ({ scope: readScope(), count: count + 1 }));
    window.addEventListener('files:drawer-refresh', refresh);
    return () => window.removeEventListener('files:drawer-refresh', refresh);
  }, []);
  return (
    <FilesDrawer
      key={state.count}
      {...state.scope}
      standalone
      onClose={() => tellHost({ action: 'close' })}
      onFolder={(item) => tellHost({ action: 'select', item })}
      onCreate={() => tellHost({ action: 'create', value: 'folder' })}
    />
  );
}
