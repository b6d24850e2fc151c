type Reducers<State> = Record<string, (state: State, payload: never) => State>;

type Payload<Reducer> = Reducer extends (state: never, ...payload: infer Rest) => unknown ? Rest : never;

type Actions<Name extends string, Table> = {
  [Key in keyof Table & string]: (...payload: Payload<Table[Key]>) => {
    type: `${Name}/${Key}`;
    payload: Payload<Table[Key]>[0];
  };
};

/**
 * A slice whose reducers return the next state themselves. The store keeps answer trees, the live client and a page
 * element by reference; drafts would walk and freeze the trees at every write.
 */
export const plainSlice =
  <State>() =>
  <Name extends string, Table extends Reducers<State>>(name: Name, table: Table) => {
    const byType = new Map<string, (state: State, payload: never) => State>();
    const actions: Record<string, unknown> = {};
    for (const [key, reducer] of Object.entries(table)) {
      const type = `${name}/${key}`;
      byType.set(type, reducer);
      actions[key] = (payload?: unknown) => ({ type, payload });
    }
    return {
      actions: actions as Actions<Name, Table>,
      reducerFrom:
        (initialState: State) =>
        (state: State = initialState, action: { type: string; payload?: unknown }): State => {
          const reducer = byType.get(action.type);
          return reducer ? reducer(state, action.payload as never) : state;
        },
    };
  };

/** Reducers for the many actions that only replace one field, or merge a record into it. */
export const fieldReducers = <State>() => ({
  replace:
    <Key extends keyof State>(key: Key) =>
    (state: State, value: State[Key]): State =>
      Object.is(state[key], value) ? state : { ...state, [key]: value },
  merge:
    <Key extends keyof State>(key: Key) =>
    (state: State, value: Partial<NonNullable<State[Key]>>): State => ({
      ...state,
      [key]: { ...state[key], ...value },
    }),
});
