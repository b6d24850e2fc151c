import { type DBSchema, deleteDB, type IDBPDatabase, openDB } from 'idb';
import { textOf } from '~/app/base/records/read';
import { getAccountScope, isAccountScopeCurrent } from '~/app/net/accountScope';
import { recordOnDevice } from '~/app/net/recordOnDevice';
import { signedInUser } from '~/app/net/signedInUser';
import { userKey } from '~/app/net/userKey';

interface Recording extends DBSchema {
  slices: { key: [begunAt: number, place: number]; value: File };
}

/** Each user's last recording is a database of its own, until it was sent or dropped. */
const databaseOf = (owner: string) => userKey('orvex-meeting-recording', owner);

/** The name of what was handed over without a clear answer: it may be a meeting already. */
export const uncertainRecording = recordOnDevice({
  place: 'orvex-meeting-recording',
  read: textOf,
  atOnce: true,
});

async function inRecording<Result>(
  owner: string,
  work: (database: IDBPDatabase<Recording>) => Promise<Result>,
): Promise<Result> {
  const database = await openDB<Recording>(databaseOf(owner), 1, {
    upgrade: (created) => void created.createObjectStore('slices'),
  });
  try {
    return await work(database);
  } finally {
    database.close();
  }
}

/** The slices of one recording, in their order; they bear its name and type. */
export function joinSlices(slices: File[]): File | undefined {
  const [first] = slices;
  return first && new File(slices, first.name, { type: first.type });
}

/**
 * Keeps a new recording in place of the one before, since phones close pages without a word. Wants all slices so far with
 * each new one.
 */
export function keepRecording(): (slices: readonly File[]) => void {
  const scope = getAccountScope();
  const begunAt = Date.now();
  let count = 0;
  let canKeep = true;
  return (slices) => {
    // Some phones tell only after a while who is there.
    const owner = isAccountScopeCurrent(scope) ? signedInUser() : '';
    if (!canKeep || !owner) return;
    const place = count;
    const added = slices.slice(place);
    count = slices.length;
    inRecording(owner, async (database) => {
      const { store, done } = database.transaction('slices', 'readwrite');
      const write = async () => {
        if (!place) await store.clear();
        else if (!(await store.getKey([begunAt, place - 1])))
          throw new Error('Another page has dropped or replaced it');
        await Promise.all(added.map((slice, index) => store.add(slice, [begunAt, place + index])));
      };
      await Promise.all([write(), done]);
    }).catch(() => {
      // Full or forbidden, too: this page still has all of it. What follows a gap couldn't be played.
      canKeep = false;
    });
  };
}

export async function findRecording(): Promise<File | undefined> {
  const owner = signedInUser();
  if (!owner) return undefined;
  return inRecording(owner, (database) => database.getAll('slices')).then(joinSlices, () => undefined);
}

/** With the name of a file that was sent: only if that was the recording. */
export async function dropRecording(sent?: string): Promise<void> {
  const owner = signedInUser();
  if (sent !== undefined && (await findRecording())?.name !== sent) return;
  try {
    await deleteDB(databaseOf(owner));
  } catch {
    // Forbidden storage keeps nothing.
  }
}
