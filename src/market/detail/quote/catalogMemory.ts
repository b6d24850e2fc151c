import { recordOf, textOf } from '~/app/base/records/read';
import { readStoredJson, writeStoredJson } from '~/app/base/records/storedJson';
import { userKey } from '~/app/net/userKey';

// A security's catalog tells what kind of page it gets. Remembered, the right page stands before the first quote.

const STORAGE_KEY = userKey('zoltai:stock-detail:catalog:v1');
const LIMIT = 500;

function load(): Map<string, string> {
  const entries = Object.entries(recordOf(recordOf(readStoredJson(STORAGE_KEY, {})).entries));
  const usable = entries.flatMap(([code, catalog]): [string, string][] =>
    code.trim() && textOf(catalog) ? [[code.trim().toUpperCase(), textOf(catalog)]] : [],
  );
  return new Map(usable.slice(-LIMIT));
}

let memory: Map<string, string> | undefined;
const entries = () => (memory ??= load());

export const rememberedCatalog = (code: string): string => entries().get(code) ?? '';

export function rememberCatalog(code: string, catalog: string): void {
  const known = entries();
  if (known.get(code) === catalog) return;
  // Taken out first, it becomes the newest.
  known.delete(code);
  known.set(code, catalog);
  for (const oldest of known.keys()) {
    if (known.size <= LIMIT) break;
    known.delete(oldest);
  }
  writeStoredJson(STORAGE_KEY, { entries: Object.fromEntries(known) });
}

/** For the log-out, which removes what is stored: kept here, it would be written back with the next security. */
export function forgetCatalogs(): void {
  memory = undefined;
}
