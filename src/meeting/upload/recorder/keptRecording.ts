import { type DBSchema, deleteDB, type IDBPDatabase, openDB } from 'idb';
import { signedInUser } from '~/app/net/signedInUser';
import { userKey } from '~/app/net/userKey';

interface Recording extends DBSchema {
  slices: { key: number; value: File };
}

/** Each user's last recording is a database of its own, until it was sent or dropped. */
const databaseOf = (owner: string) => userKey('orvex-meeting-recording', owner);

async function inRecording<Result>(
  owner: string,
  work: (database: IDBPDatabase<Recording>) => Promise<Result>,
): Promise<Result> {
  const database = await openDB<Recording>(databaseOf(owner), 1, {
    upgrade: (created) => void created.createObjectStore('slices', { autoIncrement: true }),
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

/** Keeps a new recording, slice by slice, in place of the one before: phones close pages without a word. */
export function keepRecording(): (slice: File) => void {
  const owner = signedInUser();
  let count = 0;
  let canKeep = !!owner;
  return (slice) => {
    if (!canKeep) return;
    const place = count;
    count += 1;
    inRecording(owner, async (database) => {
      const { store, done } = database.transaction('slices', 'readwrite');
      const write = async () => {
        if (!place) await store.clear();
        if ((await store.count()) !== place) throw new Error('Another page has dropped or replaced it');
        await store.add(slice);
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
