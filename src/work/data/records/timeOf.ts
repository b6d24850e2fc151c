import { dateOf } from '~/app/base/text/timeText';

/** In milliseconds since the epoch; 0 without a time. */
export const timeOf = (time: string | undefined): number => dateOf(time).valueOf() || 0;
