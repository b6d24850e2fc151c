import type { LoadScreen, RouteEntry, ScreenProps } from '~/app/base/RouteEntry';
import { withHalvoRuntime } from '~/app/host/halvoRuntime';
import { withChatRuntimeClient } from '~/chat/engine/client/withChatRuntimeClient';
import { lazyComponent } from '~/ui/lazyComponent';

type Screen = ReturnType<typeof lazyComponent<ScreenProps>>;

const screens = new Map<LoadScreen, Screen>();

function withRuntimes(load: LoadScreen, { client, market }: RouteEntry): LoadScreen {
  const loadAfterMarket: LoadScreen = market ? () => withHalvoRuntime(load) : load;
  return client ? () => withChatRuntimeClient(loadAfterMarket) : loadAfterMarket;
}

/** One component for each loader, so that a screen lives on when only its path changes. */
export function screenOf(load: LoadScreen, entry: RouteEntry): Screen {
  const screen = screens.get(load) ?? lazyComponent(withRuntimes(load, entry));
  screens.set(load, screen);
  return screen;
}
