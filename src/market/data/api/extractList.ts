import { type Fields, isRecord } from '~/app/base/records/read';

const LISTS = [
  'data',
  'result',
  'Result',
  'items',
  'list',
  'sectors',
  'elements',
  'holdings',
  'datalist',
  'dataList',
];
const WRAPPINGS = ['data', 'result', 'Result', 'payload'];

/** The list in a reply of the assets area, however deep it is wrapped; empty without one. */
export function extractList(reply: unknown): unknown[] {
  if (Array.isArray(reply)) return reply;
  if (!isRecord(reply)) return [];
  const list = LISTS.map((name) => reply[name]).find(Array.isArray);
  if (list) return list;
  for (const name of WRAPPINGS) {
    const inner = extractList(reply[name]);
    if (inner.length > 0) return inner;
  }
  return [];
}

export const recordsIn = (reply: unknown): Fields[] => extractList(reply).filter(isRecord);
