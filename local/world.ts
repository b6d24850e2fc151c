/** A person who can be signed in at the stand-in phone. */
export interface User {
  userid: string;
  loginname: string;
  phone: string;
  accountID: string;
  name: string;
  nameEn: string;
}

export const users: readonly User[] = [
  {
    userid: '100238',
    loginname: 'lin.yue',
    phone: '13800138000',
    accountID: 'A100238',
    name: '林悦',
    nameEn: 'Lin Yue',
  },
  {
    userid: '100417',
    loginname: 'chen.hao',
    phone: '13900139000',
    accountID: 'A100417',
    name: '陈昊',
    nameEn: 'Chen Hao',
  },
];

/** What a scheduled task has found out. The phone shows it above whatever is open. */
export interface Notice {
  id: number;
  title: string;
  text: string;
  /** The conversation that a tap opens. */
  contextId: string;
  source: string;
}

/** What the phone itself holds. The served page carries it, so that its host can answer at once. */
export interface Phone {
  /** Grows with every change, so that a page can tell news from what it already knows. */
  change: number;
  sessionId: string;
  user: User;
  settings: Record<string, string>;
  settingsRevision: number;
  /** Pairs that pages keep with the host, under "namespace:key". */
  storage: Record<string, string>;
  /** The last one. */
  notice?: Notice;
}

const sessions = new Map<string, User>();
const watchers = new Set<(phone: Phone) => void>();
let sessionCount = 0;
let phone: Phone;

function openSession(user: User): string {
  sessionCount += 1;
  const sessionId = `local-${user.userid}-${sessionCount}`;
  sessions.set(sessionId, user);
  return sessionId;
}

function update(values: Partial<Phone>): void {
  // Begins at the present time: pages that stay open outlive a restart.
  phone = { ...phone, ...values, change: (phone?.change ?? Date.now()) + 1 };
  watchers.forEach((watcher) => watcher(phone));
}

export function resetPhone(): void {
  sessions.clear();
  sessionCount = 0;
  const settings = {
    'i18n.locale': 'zh-CN',
    'orvex.defaultConversationMode': '0',
    'appearance.themeMode': 'system',
    'appearance.effectiveTheme': 'light',
    'appearance.upDownColor': '0',
  };
  update({
    sessionId: openSession(users[0]),
    user: users[0],
    settings,
    settingsRevision: 1,
    storage: {},
    notice: undefined,
  });
}

export const readPhone = (): Phone => phone;

export function watchPhone(watcher: (phone: Phone) => void): () => void {
  watchers.add(watcher);
  return () => watchers.delete(watcher);
}

/** Undefined for a session that was never opened or has ended. */
export const userOfSession = (sessionId: string): User | undefined => sessions.get(sessionId);

/** A new session for whoever is signed in; the one before it ends. */
export function renewSession(): void {
  signIn(phone.user);
}

export function expireSession(): void {
  sessions.delete(phone.sessionId);
}

export function signIn(user: User): void {
  expireSession();
  update({ user, sessionId: openSession(user), notice: undefined });
}

/** Notices reach only whoever is signed in. */
export function notify(userId: string, notice: Notice): void {
  if (phone.user.userid === userId) update({ notice });
}

export function changeSetting(key: string, value: string): void {
  const settings = { ...phone.settings, [key]: value };
  if (key === 'appearance.themeMode') {
    settings['appearance.effectiveTheme'] = value === 'dark' ? 'dark' : 'light';
  }
  update({ settings, settingsRevision: phone.settingsRevision + 1 });
}

export function store(key: string, value: string): void {
  update({ storage: { ...phone.storage, [key]: value } });
}

resetPhone();
