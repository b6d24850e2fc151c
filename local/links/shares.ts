import { randomUUID } from 'node:crypto';
import { users, type User } from '../world';
import { describeCreative, findCreative, type Creative } from './creatives';

/** A page that an advisor has sent to clients. */
export interface Share {
  id: number;
  token: string;
  userid: string;
  creative: Creative;
  /** Given by the page: sent twice, it makes no second share. */
  key: string;
  sharedAt: string;
  /** Who had read it before this world began, and how often it was opened since. */
  readers: number;
  openings: number;
}

const [, advisor] = users;
let shares: Share[] = [];
let lastId = 0;

const addShare = (values: Omit<Share, 'token' | 'openings'>) => {
  const share = { ...values, token: randomUUID(), openings: 0 };
  shares.unshift(share);
  return share;
};

export const shareCreative = ({ userid }: User, creative: Creative, key: string): Share =>
  shares.find((one) => one.userid === userid && one.key === key) ??
  addShare({ id: ++lastId, userid, creative, key, sharedAt: new Date().toISOString(), readers: 0 });

/** Latest first. */
export const sharesOf = ({ userid }: User): Share[] => shares.filter((one) => one.userid === userid);

export const findShare = (id: string): Share | undefined => shares.find((one) => `${one.id}` === id);

export const shareOfToken = (token: string): Share | undefined => shares.find((one) => one.token === token);

export const describeShare = ({ id, creative, sharedAt }: Share) => ({
  ...describeCreative(creative),
  creativeShareId: id,
  lastSharedAt: sharedAt,
});

export function resetShares(): void {
  shares = [];
  lastId = 12;
  const { userid } = advisor;
  const earlier = (id: number, creativeId: number, sharedAt: string) =>
    addShare({ id, userid, creative: findCreative(creativeId)!, key: '', sharedAt, readers: 40 + id });
  earlier(9, 902, '2026-02-11 16:05:00');
  earlier(12, 901, '2026-03-02 10:20:00');
}

resetShares();
