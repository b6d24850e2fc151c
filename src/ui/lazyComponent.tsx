import { type ComponentType, use } from 'react';

type Load<P> = () => Promise<ComponentType<P>>;

/** Thrown in place of a component whose code hasn't come. */
export class CodeMissing extends Error {
  constructor(
    reason: unknown,
    /** The next drawing loads again. */
    readonly forget: () => void,
  ) {
    super(String(reason));
  }
}

/**
 * Like React.lazy, except that a failed load is forgotten once an error boundary has it, so that the boundary's
 * retry loads again. `preload` starts the load before the first render.
 */
export function lazyComponent<P extends object>(
  load: Load<P>,
): ComponentType<P> & { preload: () => Promise<void> } {
  let Loaded: ComponentType<P> | undefined;
  let failure: CodeMissing | undefined;
  let pending: Promise<void> | undefined;
  let isAwaited = false;

  const start = () => {
    pending ??= load().then(
      (component) => {
        Loaded = component;
      },
      (error: unknown) => {
        failure = new CodeMissing(error, forgetFailure);
      },
    );
    return pending;
  };
  const forgetFailure = () => {
    if (failure) pending = undefined;
    failure = undefined;
  };

  function Lazy(props: P) {
    // Who has waited for a promise goes on asking for it: React insists on that.
    if (isAwaited || !(Loaded || failure)) {
      isAwaited = true;
      use(start());
    }
    if (failure) throw failure;
    return Loaded && <Loaded {...props} />;
  }
  /** What fails before anybody waits for it is tried again when it is shown. */
  const preload = async () => {
    await start();
    if (!isAwaited) forgetFailure();
  };
  return Object.assign(Lazy, { preload });
}
