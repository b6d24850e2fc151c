import type { UserRecord } from './forgetUserRecords';

/** The key of something that belongs to one user. `parts` say whose it is, and which one. */
export const userKey = (record: UserRecord, ...parts: string[]): string => [record, ...parts].join(':');
