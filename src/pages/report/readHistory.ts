interface Visit {
  id: string;
  time: number;
}

/** The terminal's pages of reports, which share this history, stand on this host. */
const TERMINAL_HOST = 's.orvex.example';
const KEY = `${TERMINAL_HOST}/visitedQelmList`;
const KEPT_MS = 14 * 24 * 60 * 60 * 1000;

/** Newest first. Where storage is blocked, this is all there is. */
let visits: Visit[] = [];

function parse(text: string): Visit[] {
  try {
    const list: unknown = JSON.parse(text);
    return Array.isArray(list) ? list.filter((visit) => typeof Object(visit).id === 'string') : [];
  } catch {
    console.log('研报详情-localStorage中相关研报访问记录JSON解析失败');
    return [];
  }
}

/** Pages that lie over this one write the same history, so it is read anew before each change. */
function add(id: string): void {
  const now = Date.now();
  try {
    const stored = localStorage.getItem(KEY);
    if (stored) visits = parse(stored);
  } catch {
    // Storage is blocked.
  }
  const others = visits.filter((visit) => visit.id !== id && now - visit.time < KEPT_MS);
  visits = id ? [{ id, time: now }, ...others] : others;
  try {
    localStorage.setItem(KEY, JSON.stringify(visits));
  } catch {
    // Blocked or full: the marks on this page hold all the same.
  }
}

export const readHistory = { add, has: (id: string): boolean => visits.some((visit) => visit.id === id) };
