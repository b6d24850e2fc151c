/*
 * Caches quotes, minute data and chart data by key, and beside them keeps a list of requests and a
 * value for each of the three kinds. Requests and data are written by separate actions, and
 * neither touches the other. The request lists and the minute data only grow here; no action
 * shortens them. Each write copies the records on its path, so untouched entries keep their
 * references.
 */
import { fieldReducers, plainSlice } from './plainSlice';

interface Requests<Value> {
  list: unknown[];
  value: Value;
}

interface QuoteRecord {
  zoltCode: string;
  [name: string]: unknown;
}

/** A cache of market data by code, with the requests that were made for it. */
interface SpeedState {
  minutesData: Record<string, unknown[]>;
  stockMarketData: Record<string, QuoteRecord>;
  kData: Record<string, unknown>;
  minutesDataRequest: Requests<unknown>;
  stockMarketRequest: Requests<unknown>;
  kDataRequest: Requests<unknown>;
}

type RequestKey = 'minutesDataRequest' | 'stockMarketRequest' | 'kDataRequest';

const { merge } = fieldReducers<SpeedState>();

/**
 * Entries are added at the end without a check for duplicates, and value stays as it was.
 */
const withRequests = (state: SpeedState, key: RequestKey, entries: unknown[]): SpeedState => ({
  ...state,
  [key]: { ...state[key], list: [...state[key].list, ...entries] },
});

/**
 * Merging only value leaves the request list in place.
 */
const requestValue = (key: RequestKey) => (state: SpeedState, value: unknown) => merge(key)(state, { value });

const speed = plainSlice<SpeedState>()('speed', {
  updataMinutesDataRequest: (state, entry: unknown) => withRequests(state, 'minutesDataRequest', [entry]),
  // Takes a whole list at once, while the other two request actions take a single entry and wrap
  // it.
  updataStockMarketRequuest: (state, entries: unknown[]) =>
    withRequests(state, 'stockMarketRequest', entries),
  updataKDatakDataRequest: (state, entry: unknown) => withRequests(state, 'kDataRequest', [entry]),
  setMinutesDataValue: requestValue('minutesDataRequest'),
  setStockMarketValue: requestValue('stockMarketRequest'),
  setKDataValue: requestValue('kDataRequest'),
  updataKData: (state, { key, data }: { key: string; data: unknown }) => ({
    ...state,
    kData: { ...state.kData, [key]: data },
  }),
  // With no quotes the same state object is returned, so an empty update causes no change.
  updataStockMarketData(state, quotes?: QuoteRecord[] | null) {
    if (!quotes?.length) return state;
    const stockMarketData = { ...state.stockMarketData };
    for (const quote of quotes) {
      // Fields missing from the new quote survive: { zoltCode: 'x', a: 1 } followed by { zoltCode:
      // 'x', b: 2 } gives both a and b. If a code occurs twice in one batch, the later quote is
      // laid over the earlier.
      stockMarketData[quote.zoltCode] = { ...stockMarketData[quote.zoltCode], ...quote };
    }
    return { ...state, stockMarketData };
  },
  // data is appended as one element, even if it is an array, and an unseen key starts a new list.
  // updataKData, in contrast, replaces what its key held.
  updataMinuteSpeedData: (state, { key, data }: { key: string; data: unknown }) => ({
    ...state,
    minutesData: { ...state.minutesData, [key]: [...(state.minutesData[key] ?? []), data] },
  }),
});

export const speedActions = speed.actions;
export const speedReducer = speed.reducerFrom({
  minutesData: {},
  stockMarketData: {},
  kData: {},
  minutesDataRequest: { list: [], value: '' },
  stockMarketRequest: { list: [], value: [] },
  kDataRequest: { list: [], value: '' },
});
