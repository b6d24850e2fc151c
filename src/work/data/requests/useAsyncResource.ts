import { useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import {
  createResource,
  LOADING_VIEW,
  type RefreshOptions,
  type Resource,
  type ResourceView,
} from './createResource';

export interface AsyncResourceState<Data> extends ResourceView<Data> {
  refresh: (options?: RefreshOptions) => Promise<Data | undefined>;
}

/** Loads for one screen, and anew with other `deps`. A refresh shows what is there until the new data come. */
export function useAsyncResource<Data>(
  fetcher: () => Promise<Data>,
  deps: readonly (string | number | undefined)[],
  resetsOnRefresh = false,
): AsyncResourceState<Data> {
  const key = JSON.stringify(deps);
  const [view, setView] = useState<ResourceView<Data>>(LOADING_VIEW);
  const resource = useRef<Resource<Data>>(undefined);
  const load = useRef(fetcher);
  useLayoutEffect(() => {
    load.current = fetcher;
  });
  useEffect(() => {
    const own = createResource<Data>({ load: () => load.current(), show: setView, resetsOnRefresh });
    resource.current = own;
    void own.refresh();
    return own.dispose;
  }, [key, resetsOnRefresh]);
  const refresh = useCallback(
    (options?: RefreshOptions) => resource.current?.refresh(options) ?? Promise.resolve(undefined),
    [],
  );
  return { ...view, refresh };
}
