import { useEffect, useEffectEvent, useState } from 'react';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { useLoad } from '~/ui/load/useLoad';
import { type DrawerLists, loadDrawerLists } from './loadDrawerLists';
import { postToAssistantDrawer } from './postToAssistantDrawer';
import { TaskDrawerPanel } from './TaskDrawerPanel';

/** Raised by the host, which may have changed the address as well. */
const REFRESH_EVENT = 'tasks:drawer-refresh';

/** What the host wants marked: "scheduled", "alert", or one of them with an id, as in "alert:17". */
const readSelection = (): string =>
  new URLSearchParams(window.location.hash.split('?')[1] ?? '').get('scope') ?? '';

function TasksDrawer() {
  const [selection, setSelection] = useState(readSelection);
  const lists = useLoad('drawer lists', (_signal, shown?: DrawerLists) => loadDrawerLists(shown));
  const refresh = useEffectEvent(() => {
    setSelection(readSelection());
    lists.retry();
  });
  useEffect(() => {
    const listener = () => refresh();
    window.addEventListener(REFRESH_EVENT, listener);
    return () => window.removeEventListener(REFRESH_EVENT, listener);
  }, []);
  return (
    <TaskDrawerPanel
      lists={lists.data}
      selection={selection}
      onRetry={lists.retry}
      onPost={postToAssistantDrawer}
    />
  );
}

/** The page in the host's drawer beside the tasks: it only says what was chosen. */
export function NativeTasksDrawer() {
  const owner = useOwnerKey();
  return <TasksDrawer key={owner} />;
}
