import { keepEqual } from '~/app/base/records/keepEqual';
import { whenLate } from '~/ui/load/whenLate';
import { whenReleased } from '~/ui/touch/whenReleased';
import { currentWorkIdentity } from './workIdentity';

export interface ResourceView<Data> {
  loading: boolean;
  data: Data | null;
  error: unknown;
}

export interface RefreshOptions {
  /** Shows what is there until the new data come, even where a refresh usually begins from nothing. */
  preserveData?: boolean;
}

export interface Resource<Data> {
  /** Resolves with the data; with nothing when the load has failed or nobody wants it any more. */
  refresh: (options?: RefreshOptions) => Promise<Data | undefined>;
  dispose: () => void;
}

interface Sources<Data> {
  load: () => Promise<Data>;
  show: (change: (view: ResourceView<Data>) => ResourceView<Data>) => void;
  resetsOnRefresh?: boolean;
}

export const LOADING_VIEW: ResourceView<never> = Object.freeze({ loading: true, data: null, error: null });

/**
 * One load at a time. Whoever asks while one runs gets the next one, which all of them share. One that is late counts as
 * failed; what it still brings is taken unless another has begun.
 */
export function createResource<Data>({ load, show, resetsOnRefresh = false }: Sources<Data>): Resource<Data> {
  let isDisposed = false;
  let isRunning = false;
  let turn = 0;
  let hasData = false;
  let queued:
    | { options: RefreshOptions; promise: Promise<Data | undefined>; start: (isWanted: boolean) => void }
    | undefined;

  function run({ preserveData = false }: RefreshOptions): Promise<Data | undefined> {
    const identity = currentWorkIdentity();
    const ownTurn = (turn += 1);
    const isWanted = () => !isDisposed && !identity.signal.aborted && ownTurn === turn;
    isRunning = true;
    show((view) =>
      resetsOnRefresh && !preserveData ? LOADING_VIEW : { ...view, loading: view.data === null, error: null },
    );
    const fail = (error: unknown) => {
      if (isWanted()) show((view) => ({ ...view, loading: false, error }));
    };
    let hasEnded = false;
    const end = () => {
      if (hasEnded) return;
      hasEnded = true;
      isRunning = false;
      const next = queued;
      queued = undefined;
      next?.start(!isDisposed);
    };
    const take = (data: Data) => {
      if (!isWanted()) return undefined;
      const showData = () => {
        if (isWanted()) show((view) => ({ loading: false, data: keepEqual(view.data, data), error: null }));
      };
      // Rows that are there stay below the finger.
      if (hasData) whenReleased(showData);
      else showData();
      hasData = true;
      return data;
    };
    return new Promise((resolve) => {
      const giveUp = (error: unknown) => {
        fail(error);
        end();
        resolve(undefined);
      };
      whenLate(Promise.resolve().then(load), giveUp)
        .then((data) => {
          const result = take(data);
          end();
          resolve(result);
        })
        .catch(giveUp);
    });
  }

  return {
    refresh(options = {}) {
      if (isDisposed) return Promise.resolve(undefined);
      if (!isRunning) return run(options);
      if (!queued) {
        let start: (isWanted: boolean) => void = () => undefined;
        const promise = new Promise<boolean>((resolve) => {
          start = resolve;
        }).then((isWanted) => (isWanted ? run(options) : undefined));
        queued = { options, promise, start };
      }
      return queued.promise;
    },
    dispose() {
      isDisposed = true;
      queued?.start(false);
      queued = undefined;
    },
  };
}
