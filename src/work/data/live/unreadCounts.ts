/*
 * Small checks on unread counters and on whether asking for new ones makes sense now.
 */
import type { UnreadFields } from '../records/WorkRecords';

export const isValidCount = (value: unknown): value is number =>
  Number.isInteger(value) && Number(value) >= 0;

/**
 * A valid count outranks the flag: 0 with `has_unread` true means nothing unread.
 */
export const hasUnread = ({ unread_count: count, has_unread }: UnreadFields): boolean =>
  isValidCount(count) ? count > 0 : has_unread === true;

/** Nobody looks, or nothing would come. */
export const canRefreshUnread = (): boolean => !document.hidden && navigator.onLine !== false;
