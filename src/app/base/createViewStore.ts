/** A record that screens can watch. Listeners hear of real changes only. */
export interface ViewStore<View extends object> {
  get: () => View;
  update: (change: Partial<View>) => void;
  subscribe: (listener: () => void) => () => void;
}

export function createViewStore<View extends object>(initial: View): ViewStore<View> {
  let view = initial;
  const listeners = new Set<() => void>();
  return {
    get: () => view,
    update(change) {
      const keys = Object.keys(change) as (keyof View)[];
      if (keys.every((key) => Object.is(view[key], change[key]))) return;
      view = { ...view, ...change };
      [...listeners].forEach((listener) => listener());
    },
    subscribe(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
}
