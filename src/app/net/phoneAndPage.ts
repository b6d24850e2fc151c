import { readHostData, saveHostData } from '~/app/host/hostData';
import type { UserRecord } from './forgetUserRecords';
import { userKey } from './userKey';

/** Where a record of each user lies. */
export interface DevicePlace {
  /** Part of its keys: when another page of the phone writes under one, the record is read again. */
  readonly name: string;
  /** "" when nothing is there. */
  read: (identity: string) => string;
  /** An empty text removes what is there. */
  write: (identity: string, text: string) => void;
}

const ANONYMOUS = 'anonymous';

/** In the phone's storage, then in the page's, under the name and the user's identity. */
export function phoneAndPage(name: UserRecord): DevicePlace {
  const keyOf = (identity: string) => userKey(name, identity);
  return {
    name,
    read: (identity) => {
      const key = keyOf(identity);
      return readHostData({ key }) || (localStorage.getItem(key) ?? '');
    },
    write: (identity, text) => {
      saveHostData({ key: keyOf(identity), value: text });
      if (text) return localStorage.setItem(keyOf(identity), text);
      saveHostData({ key: keyOf(ANONYMOUS), value: '' });
      // The page's storage can be listed, so nothing of earlier users stays there either.
      for (const key of Object.keys(localStorage))
        if (key.startsWith(keyOf(''))) localStorage.removeItem(key);
    },
  };
}
