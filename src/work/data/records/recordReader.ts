import { isRecord, numberOf, textOf } from '~/app/base/records/read';

/** Takes anything; undefined for what isn't such a value, so that an odd one costs only itself. */
export type Reader<Value> = (value: unknown) => Value | undefined;

type Readers = Record<string, Reader<unknown>>;
/** What `recordReader` makes of them. */
export type ReadMembers<Fields extends Readers> = {
  [Name in keyof Fields]?: Exclude<ReturnType<Fields[Name]>, undefined>;
};

/** What a reader hands out. */
export type ReadBy<Read extends Reader<unknown>> = Exclude<ReturnType<Read>, undefined>;

/** As it was written, with its blanks. Services write numbers for texts, too. */
export const text = <Text extends string = string>(value: unknown): Text | undefined =>
  (typeof value === 'string' ? value : textOf(value) || undefined) as Text | undefined;

/** Services write 1 and 0, too. */
export const flag: Reader<boolean> = (value) => {
  if (typeof value === 'boolean') return value;
  if (value === 'true' || value === 'false') return value === 'true';
  const number = numberOf(value);
  return number === undefined ? undefined : number !== 0;
};

/** Somebody else's: whoever uses it reads it. */
export const foreign: Reader<unknown> = (value) => value ?? undefined;

/** Without the entries that the service has lost. */
export const listOfAll =
  <Entry>(read: Reader<Entry>): Reader<Entry[]> =>
  (value) =>
    Array.isArray(value) ? value.map(read).filter((entry) => entry !== undefined) : undefined;

/** Members without a reader stay as they came, unless they are null. */
export const recordReader =
  <Fields extends Readers>(readers: Fields): Reader<ReadMembers<Fields>> =>
  (value) => {
    if (!isRecord(value)) return undefined;
    const record = Object.fromEntries(Object.entries(value).filter(([, member]) => member !== null));
    for (const [name, read] of Object.entries(readers)) {
      const member = read(value[name]);
      // A member that is there, if only as undefined, would hide another copy's when both are laid together.
      if (member === undefined) delete record[name];
      else record[name] = member;
    }
    return record as ReadMembers<Fields>;
  };
