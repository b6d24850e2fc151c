import type { ComponentType } from 'react';

/** Something that lives beside the screens for the whole life of the page. Each area lists its own in widgets.ts. */
export interface AppWidget {
  load: () => Promise<ComponentType>;
  /** Talks to the agent service. */
  client?: true;
  /** Not loaded before this is set. */
  flag?: { isSet: () => boolean; subscribe: (listener: () => void) => () => void };
}
