import { useEffect, useRef } from 'react';
import { getDefaultConversationMode } from '~/app/host/defaultConversationMode';
import { getHostAdapter } from '~/app/host/hostBridge';
import { isPageVisible } from '~/app/host/page/pageVisibility';
import { useReturn } from '~/ui/useReturn';

/** `former` is the mode in which the composer would stand without anybody's choice. */
const apply = (former?: string) =>
  void import('./applyDefaultMode')
    .then(({ applyDefaultMode }) => applyDefaultMode(former))
    .catch((error: unknown) => console.error('The preferred mode failed', error));

/**
 * Lets conversations begin in the mode that the user prefers: at the start, unless the address brings another one, and
 * when a page above this one has changed it.
 */
export function useDefaultMode(isWantedAtStart: boolean): void {
  const known = useRef('');
  const startsSo = useRef(isWantedAtStart);
  useEffect(() => {
    if (startsSo.current) apply();
    known.current = getDefaultConversationMode();
    return getHostAdapter().settings.subscribe(({ keys }) => {
      // What is chosen on this page is for the conversations after this one.
      if (keys.includes('orvex.defaultConversationMode') && isPageVisible())
        known.current = getDefaultConversationMode();
    });
  }, []);
  useReturn(() => {
    const former = known.current;
    known.current = getDefaultConversationMode();
    if (known.current !== former) apply(former);
  });
}
