import { type Fields, isRecord, textOf } from '~/app/base/records/read';
import { toBooleanFlag } from '~/app/base/records/toBooleanFlag';
import { getuserinfofun } from '~/app/host/hostUser';
import { getAccountScope } from '~/app/net/accountScope';
import { forAccountOnDevice } from '~/app/net/forAccountOnDevice';
import { getUserInfo } from './userApi';

/** What the service and the phone know of the user; where both do, the service counts. */
export interface UserProfile extends Fields {
  /** The name, else a makeshift of the number or login: "USER_1234". */
  displayName: string;
  rawDisplayName: string;
  avatarUrl: string;
  email: string;
  isInternal: boolean;
  fetchedFromApi: boolean;
  fetchedAt: number;
  /** The service's word in it is older than a day. */
  isStale: boolean;
}

/** Sent to the window with the new profile as its detail, or null once it was cleared. */
export const userProfileUpdatedEvent = 'orvex-user-profile-updated';

const MINUTE_MS = 60_000;
const DAY_MS = 24 * 60 * MINUTE_MS;

const RAW_NAMES = [
  'phone',
  'userphone',
  'accountID',
  'name',
  'username',
  'loginname',
  'nickname',
  'nickName',
];
const PICTURES = ['avatar', 'avatarUrl', 'userAvatar', 'headImage'];

const firstText = (record: Fields, names: readonly string[]) =>
  names.map((name) => textOf(record[name])).find(Boolean) ?? '';

const withoutNull = (record: object): Fields =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== null && value !== undefined));

function readPhone(): Fields {
  try {
    return withoutNull(getuserinfofun());
  } catch {
    return {};
  }
}

interface Origin {
  fetchedFromApi?: boolean;
  fetchedAt?: number;
  isStale?: boolean;
}

export function buildUserProfile(
  known: Fields,
  phone: Fields,
  { fetchedFromApi = false, fetchedAt = Date.now(), isStale = false }: Origin = {},
): UserProfile {
  const merged = { ...phone, ...withoutNull(known) };
  const rawDisplayName = firstText(merged, RAW_NAMES);
  return {
    ...merged,
    rawDisplayName,
    displayName: textOf(merged.name) || (rawDisplayName && `USER_${rawDisplayName.slice(-4)}`),
    avatarUrl: firstText(merged, PICTURES),
    email: textOf(merged.email),
    isInternal: toBooleanFlag(merged.isInternal),
    fetchedFromApi,
    fetchedAt,
    isStale,
  };
}

const announce = (detail: UserProfile | null) =>
  window.dispatchEvent(new CustomEvent(userProfileUpdatedEvent, { detail }));

const isYounger = ({ fetchedAt }: UserProfile, ms: number) => Math.abs(Date.now() - fetchedAt) < ms;

/** The service's word on somebody's rights is trusted for five minutes only. */
export const isFreshApiProfile = (profile: UserProfile): boolean =>
  profile.fetchedFromApi && !profile.isStale && isYounger(profile, 5 * MINUTE_MS);

const kept = forAccountOnDevice(
  async (signal) => {
    const phone = readPhone();
    return buildUserProfile(await getUserInfo(signal), phone, { fetchedFromApi: true });
  },
  {
    place: 'orvex_user_profile',
    read: (stored) => (isRecord(stored) ? buildUserProfile(stored, {}, stored as Origin) : undefined),
    isFresh: isFreshApiProfile,
    onChange: announce,
  },
);

/** At once, what is known of the present user. A makeshift from the phone stays in this page alone. */
export function readCachedUserProfile(): UserProfile {
  const { identity, readable } = getAccountScope();
  if (identity === 'anonymous' || !readable) return buildUserProfile({}, {});
  const known = kept.peek();
  if (known && (known.isStale || isYounger(known, DAY_MS))) return known;
  const makeshift = buildUserProfile(known ?? {}, readPhone(), {
    ...known,
    isStale: known?.fetchedFromApi,
  });
  kept.hold(makeshift);
  return makeshift;
}

/** Asks the service unless it did so within five minutes. When that fails, what is known serves. */
export async function fetchUserProfile({ force = false } = {}): Promise<UserProfile> {
  try {
    return await (force ? kept.reload() : kept.get());
  } catch (error) {
    if ((error as Error).name === 'AbortError') throw error;
    return readCachedUserProfile();
  }
}

/** After the user has changed something; this doesn't make the rest any younger. */
export function updateCachedUserProfile(patch: Fields): UserProfile {
  const known = readCachedUserProfile();
  const isRenewed = 'isInternal' in patch;
  const profile = buildUserProfile({ ...known, ...patch }, readPhone(), {
    ...known,
    ...(isRenewed && { fetchedAt: Date.now() }),
  });
  kept.set(profile);
  return profile;
}

export function clearUserProfileCache(): void {
  kept.forget();
  announce(null);
}
