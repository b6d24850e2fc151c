/** What a recording of the meeting service is: a film, the same one as a playlist, or a sound. */
export type Recording = 'film' | 'playlist' | 'sound';

export interface PublicMeeting {
  liveId: number;
  title: string;
  titleEn: string;
  /** Milliseconds since the epoch. */
  startAt: number;
  endAt: number;
  /** What kind of meeting it is, and about which industry. */
  propertyId: number;
  categoryId?: number;
  organization: string;
  organizationEn: string;
  people: string;
  peopleEn: string;
  /** Securities that it is about. */
  codes: string[];
  recording?: Recording;
  /** Published by others: there is nothing to be heard. */
  isNetworkResource?: boolean;
  /** Only for invited guests. */
  isClosed?: boolean;
}

/** What a record is to its owner. */
export const RELATIONS = { aiListen: 2, link: 3, subscription: 4, recording: 6 };

export interface OwnRecord {
  amtgId: number;
  userId: string;
  relationType: number;
  /** Of a subscription: its meeting, which tells everything else. */
  liveId?: number;
  title: string;
  titleEn: string;
  startAt: number;
  endAt: number;
  /** 11 waits, 20 listens, 23 could not join, 40 is being written down, 51 is done. */
  status: number;
  meetingCode?: string;
  recording?: Recording;
  /** What its owner has sent. */
  bytes?: Buffer;
}

export const publicMeetings = new Map<number, PublicMeeting>();
export const ownRecords = new Map<number, OwnRecord>();
/** Users and the public meetings that they have marked. */
const favorites = new Map<string, Set<number>>();

export const favoritesOf = (userId: string): Set<number> => {
  const mine = favorites.get(userId) ?? new Set();
  favorites.set(userId, mine);
  return mine;
};

let lastId = 0;

export function addRecord(record: Omit<OwnRecord, 'amtgId'>): OwnRecord {
  lastId += 1;
  const added = { ...record, amtgId: lastId };
  ownRecords.set(lastId, added);
  return added;
}

export const recordsOf = (userId: string): OwnRecord[] =>
  [...ownRecords.values()].filter((record) => record.userId === userId);

/** A user's record; nobody has others'. */
export function findRecord(userId: string, amtgId: unknown): OwnRecord | undefined {
  const record = ownRecords.get(Number(amtgId));
  return record?.userId === userId ? record : undefined;
}

/** The same record when it is booked twice. */
export function book(userId: string, { liveId, title, titleEn, startAt, endAt }: PublicMeeting): OwnRecord {
  const isBooked = (record: OwnRecord) =>
    record.relationType === RELATIONS.subscription && record.liveId === liveId;
  return (
    recordsOf(userId).find(isBooked) ??
    addRecord({
      userId,
      relationType: RELATIONS.subscription,
      liveId,
      title,
      titleEn,
      startAt,
      endAt,
      status: 0,
    })
  );
}

/** Clears all; numbers begin at 5000, so that no record has the number of a public meeting of the seed. */
export function clearBook(): void {
  publicMeetings.clear();
  ownRecords.clear();
  favorites.clear();
  lastId = 5000;
}
