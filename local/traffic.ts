/** How many requests the record keeps; a page that polls all day must not fill the memory. */
const RECORD_LIMIT = 5000;

export interface SeenRequest {
  method: string;
  /** As the page sent it, the gateway's prefix included. */
  path: string;
  query: Record<string, string>;
  headers: Record<string, unknown>;
  body: unknown;
}

export interface Fault {
  /** The beginning of a path, with or without the gateway's prefix; `*` stands for anything. */
  match: string;
  method?: string;
  /** Hits only requests whose body has this text. */
  containing?: string;
  /** With neither status, body nor drop the request only waits and then goes its usual way. */
  status?: number;
  body?: unknown;
  delayMs?: number;
  drop?: boolean;
  /** How many requests it hits; without it, all until the next reset. */
  times?: number;
}

let record: SeenRequest[] = [];
let faults: Fault[] = [];

/** Same-origin calls to /api/ travel through a gateway; services know only the path behind it. */
export const servicePath = (path: string): string => path.replace(/^\/aggregation(?=\/api\/)/, '');

export function matchesPath(pattern: string, path: string): boolean {
  const text = pattern
    .split('*')
    .map((part) => part.replace(/[\\^$.+?()[\]{}|]/g, '\\$&'))
    .join('.*');
  const beginning = new RegExp(`^${text}`);
  return beginning.test(path) || beginning.test(servicePath(path));
}

export function recordRequest(request: SeenRequest): void {
  record.push(request);
  if (record.length > RECORD_LIMIT) record.shift();
}

export const seenRequests = (match: string): SeenRequest[] =>
  record.filter(({ path }) => matchesPath(match, path));

export function setFaults(list: Fault[]): void {
  faults = list.map((fault) => ({ ...fault }));
}

export function takeFault(method: string, path: string, body = ''): Fault | undefined {
  const fault = faults.find(
    (one) =>
      one.times !== 0 &&
      (!one.method || one.method.toUpperCase() === method) &&
      (!one.containing || body.includes(one.containing)) &&
      matchesPath(one.match, path),
  );
  if (fault?.times) fault.times -= 1;
  return fault;
}

export function resetTraffic(): void {
  record = [];
  faults = [];
}
