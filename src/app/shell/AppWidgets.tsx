import { Suspense, useSyncExternalStore } from 'react';
import type { AppWidget } from '~/app/base/AppWidget';
import { withChatRuntimeClient } from '~/chat/engine/client/withChatRuntimeClient';
import { meetingWidgets } from '~/meeting/widgets';
import { taskWidgets } from '~/tasks/widgets';
import { ErrorCatcher } from '~/ui/ErrorCatcher';
import { lazyComponent } from '~/ui/lazyComponent';

const ALWAYS_SET = { isSet: () => true, subscribe: () => () => undefined };

const widgets = [...taskWidgets, ...meetingWidgets].map(({ load, client, flag = ALWAYS_SET }: AppWidget) => {
  const Widget = lazyComponent(client ? () => withChatRuntimeClient(load) : load);
  return function FlaggedWidget() {
    return useSyncExternalStore(flag.subscribe, flag.isSet) && <Widget />;
  };
});

/** Popups and docks beside the screens. One that fails is missing, nothing more. */
export const AppWidgets = () =>
  widgets.map((Widget, index) => (
    <ErrorCatcher key={index} fallback={() => null} onError={(error) => console.error(error)}>
      <Suspense>
        <Widget />
      </Suspense>
    </ErrorCatcher>
  ));
