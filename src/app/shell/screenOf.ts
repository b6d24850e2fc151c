import type { LoadScreen, RouteEntry, ScreenProps } from '~/app/base/RouteEntry';
import { withHalvoRuntime } from '~/app/host/halvoRuntime';
import { withChatRuntimeClient } from '~/chat/engine/client/withChatRuntimeClient';
import { lazyComponent } from '~/ui/lazyComponent';
import { notAvailable } from '~/ui/notAvailable';

type Screen = ReturnType<typeof lazyComponent<ScreenProps>>;

const screens = new Map<LoadScreen, Screen>();

/** A page that only says it isn't there waits for nothing. */
function withRuntimes({ load = notAvailable, client, market }: RouteEntry): LoadScreen {
  if (load === notAvailable) return load;
  const loadAfterMarket: LoadScreen = market ? () => withHalvoRuntime(load) : load;
  return client ? () => withChatRuntimeClient(loadAfterMarket) : loadAfterMarket;
}

/** One component for each loader, so that a screen lives on when only its path changes. */
export function screenOf(entry: RouteEntry): Screen {
  const { load = notAvailable } = entry;
  const screen = screens.get(load) ?? lazyComponent(withRuntimes(entry));
  screens.set(load, screen);
  return screen;
}
