import type { AppWidget } from '~/app/base/AppWidget';

/** Stay mounted beside all screens. */
export const taskWidgets: AppWidget[] = [];
