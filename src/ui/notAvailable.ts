import type { LoadScreen } from '~/app/base/RouteEntry';

/** Stands in a route table where the screen isn't built yet. */
export const notAvailable: LoadScreen = () => import('./NotAvailablePage').then((m) => m.NotAvailablePage);
