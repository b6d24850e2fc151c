import { numberOf, textOf } from '~/app/base/records/read';

/** In every record these are texts, and those are numbers; services write them the other way round, too. */
const TEXTS =
  /^(id|code|name|title|text|label|type|kind|status|url|icon|avatar|desc|description|intro)$|_(id|name|title|status|reason|path|url|at)$|(Id|Title|Path)$/;
const NUMBERS = /^(total|totalPages|pageNo|size|size_bytes)$|_(total|count|seq)$/;

/** Services put null where they have lost an entry or have no value: no record has such a member then. */
function readMember(key: string, value: unknown): unknown {
  if (NUMBERS.test(key)) return numberOf(value);
  if (TEXTS.test(key) && typeof value !== 'string') return textOf(value) || undefined;
  // What was lost has left a hole, which no filter sees.
  return Array.isArray(value) ? value.filter(() => true) : (value ?? undefined);
}

/** The one way into the work area for what its service writes. Fails for what isn't JSON. */
export const readWorkJson = (text: string): unknown => JSON.parse(text, readMember) as unknown;
