import { type ComponentType, use } from 'react';

type Load<P> = () => Promise<ComponentType<P>>;

/**
 * Like React.lazy, except that a failed load is forgotten once an error boundary has it, so that the boundary's
 * retry loads again. `preload` starts the load before the first render.
 */
export function lazyComponent<P extends object>(load: Load<P>): ComponentType<P> & { preload: () => void } {
  let Loaded: ComponentType<P> | undefined;
  let failure: { error: unknown } | undefined;
  let pending: Promise<void> | undefined;

  const start = () => {
    pending ??= load().then(
      (component) => {
        Loaded = component;
      },
      (error: unknown) => {
        failure = { error };
      },
    );
    return pending;
  };

  function Lazy(props: P) {
    if (Loaded) return <Loaded {...props} />;
    if (failure) {
      // React renders a failing part twice before it gives up, in one task: forget only after that.
      setTimeout(() => {
        failure = undefined;
        pending = undefined;
      });
      throw failure.error;
    }
    use(start());
    return null;
  }
  return Object.assign(Lazy, { preload: () => void start() });
}
