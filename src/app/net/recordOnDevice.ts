import { type AccountScope, getAccountScope, isAccountScopeReadable } from './accountScope';
import { type DevicePlace, phoneAndPage } from './phoneAndPage';
import type { UserRecord } from './forgetUserRecords';

/** Phones hand their storage over in one piece, while the page waits. */
const MAX_LENGTH = 1_000_000;

export interface DeviceOptions<Value> {
  /** The name of its keys, or a place of its own. */
  place: UserRecord | DevicePlace;
  /** Checks what an earlier visit has stored; nothing when it can't be used any more. */
  read: (stored: unknown) => Value | undefined;
  /** What of it is stored: texts of more than a million letters are not. */
  toText?: (value: Value) => string;
  /** For what must be known if the phone closes the page right after something was sent: a turn later is too late. */
  atOnce?: boolean;
  /** Whose it is; "" keeps nothing. By default the user whom the phone names. */
  identify?: (scope: AccountScope) => string;
  /** Called with each new value, whichever page of the phone it comes from. */
  onChange?: (value: Value) => void;
}

/** The moment at which something was asked for. */
export interface DeviceTicket {
  readonly scope: AccountScope;
  readonly generation: number;
  readonly takenOver: number;
}

export interface RecordOnDevice<Value> {
  /** What is kept for the present user, however old it is. */
  peek: () => Value | undefined;
  /** Keeps what the user has changed; answers still on their way are refused. Throws during a logout. */
  set: (value: Value) => void;
  /** Serves this page until something better comes: a makeshift is neither stored nor told to anybody. */
  hold: (value: Value) => void;
  /** Also what earlier users have left in the page's storage. */
  forget: () => void;
  ticket: () => DeviceTicket;
  /** Throws an AbortError once another user, a newer write or `forget` has come. */
  assertLive: (ticket: DeviceTicket) => void;
  /** Keeps an answer and gives it back, or what another page of the phone has stored since it was asked for. */
  take: (value: Value, ticket: DeviceTicket) => Value;
}

const signedIn = ({ identity }: AccountScope) => (identity === 'anonymous' ? '' : identity);

/**
 * One record for each user, which outlives the page: in the phone's storage, then in the page's. Writes are gathered
 * once a turn, except for records that can't wait. What another page of the phone stores takes its place here, too.
 */
export function recordOnDevice<Value>({
  place: at,
  read,
  toText = JSON.stringify,
  atOnce = false,
  identify = signedIn,
  onChange,
}: DeviceOptions<Value>): RecordOnDevice<Value> {
  const place = typeof at === 'string' ? phoneAndPage(at) : at;
  /** `text` is what lies in storage. */
  let held: { owner: string; value?: Value; text: string } | undefined;
  let unsaved: ReturnType<typeof setTimeout> | undefined;
  let generation = 0;
  let takenOver = 0;

  function readText(owner: string): string {
    try {
      return place.read(owner);
    } catch {
      return '';
    }
  }

  function parse(text: string): Value | undefined {
    try {
      return text ? read(JSON.parse(text)) : undefined;
    } catch {
      return undefined;
    }
  }

  /** Nothing while nobody is signed in, or a logout is under way. */
  function present() {
    const scope = getAccountScope();
    const owner = scope.readable ? identify(scope) : '';
    if (held?.owner === owner) return held;
    if (!held) watchOtherPages();
    drop();
    if (!owner) return undefined;
    const text = readText(owner);
    held = { owner, text, value: parse(text) };
    return held;
  }

  function drop(): void {
    clearTimeout(unsaved);
    unsaved = undefined;
    held = undefined;
  }

  function save(): void {
    clearTimeout(unsaved);
    unsaved = undefined;
    const mine = held;
    if (mine?.value === undefined || present() !== mine) return;
    const text = toText(mine.value);
    mine.text = text.length > MAX_LENGTH ? '' : text;
    // What stays there instead is known, and doesn't count as another page's.
    if (!write(mine.owner, mine.text)) mine.text = readText(mine.owner);
  }

  function write(owner: string, text: string): boolean {
    try {
      place.write(owner, text);
      return true;
    } catch {
      // Full or forbidden: the value lasts as long as the page.
      return false;
    }
  }

  function keep(value: Value): void {
    const mine = present();
    if (!mine) return;
    mine.value = value;
    if (atOnce) save();
    else unsaved ??= setTimeout(save);
    onChange?.(value);
  }

  function lookAgain(event: Event): void {
    const isOther = event instanceof StorageEvent && event.key !== null && !event.key.includes(place.name);
    const mine = held;
    if (isOther || unsaved !== undefined || !mine || present() !== mine) return;
    const text = readText(mine.owner);
    if (text === mine.text) return;
    mine.text = text;
    const value = parse(text);
    if (value === undefined) return;
    mine.value = value;
    takenOver += 1;
    onChange?.(value);
  }

  let isWatching = false;
  function watchOtherPages(): void {
    if (isWatching) return;
    isWatching = true;
    // Some phones tell by `focus` alone that the reader is back.
    for (const event of ['storage', 'orvex:page-visible', 'focus']) window.addEventListener(event, lookAgain);
    // A page that the phone closes has no next turn.
    window.addEventListener('pagehide', () => unsaved !== undefined && save());
  }

  function assertLive(ticket: DeviceTicket): void {
    if (ticket.generation === generation && isAccountScopeReadable(ticket.scope)) return;
    throw new DOMException('Account cache request belongs to a retired scope', 'AbortError');
  }

  const ticket = () => ({ scope: getAccountScope(), generation, takenOver });

  return {
    peek: () => present()?.value,
    set: (value) => {
      generation += 1;
      assertLive(ticket());
      keep(value);
    },
    hold: (value) => {
      const mine = present();
      if (mine) mine.value = value;
    },
    forget: () => {
      generation += 1;
      drop();
      write(identify(getAccountScope()), '');
    },
    ticket,
    assertLive,
    take: (value, asked) => {
      assertLive(asked);
      const newer = asked.takenOver === takenOver ? undefined : present()?.value;
      if (newer !== undefined) return newer;
      keep(value);
      return value;
    },
  };
}
