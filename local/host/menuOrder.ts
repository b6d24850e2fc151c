import { readPhone, write } from './phone';

const KEY = 'host:menu-order';
const USUAL = ['210', '202', '230', '221', '220', '231', '232', '233'];

/** The phone's own menu below the page, and the order in which the user wants it. */
export const menuOrder = {
  getOrvexMenuOrder: () => readPhone().storage[KEY] ?? JSON.stringify(USUAL),
  setOrvexMenuOrder: (order: string) => {
    const ids = JSON.parse(order) as unknown;
    const isOrder =
      Array.isArray(ids) && ids[0] === USUAL[0] && [...ids].sort().join() === [...USUAL].sort().join();
    if (!isOrder) return 'invalid';
    write('storage', KEY, order);
    return readPhone().storage[KEY] === order ? 'ok' : 'failed';
  },
};
