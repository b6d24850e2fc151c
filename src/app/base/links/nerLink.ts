import { SECURITY_TYPE_GROUPS } from '../conversation/chatConstants';

const NER_TYPES = [...SECURITY_TYPE_GROUPS.STOCK, ...SECURITY_TYPE_GROUPS.USASTOCK_HKSTOCK_BOND_FUND].filter(
  (type) => type !== 'bond',
);

/** A security that was recognised in a text. */
export interface NerTarget {
  /** Its code with the exchange: 600000.SH */
  id: string;
  type: (typeof NER_TYPES)[number];
}

const CODE = /^[A-Z0-9][A-Z0-9_.-]*\.[A-Z][A-Z0-9]*$/;

export function parseNerTarget(value: unknown = {}): NerTarget | null {
  const { id, type } = Object(value) as { id?: unknown; type?: unknown };
  const known = NER_TYPES.find((name) => name === type);
  if (!known || typeof id !== 'string') return null;
  const code = id.trim().toUpperCase();
  return CODE.test(code) ? { id: code, type: known } : null;
}

export function encodeNerLink(value: unknown): string {
  const target = parseNerTarget(value);
  return target ? `#ner:${encodeURIComponent(JSON.stringify(target))}` : '';
}

/** Reads the links of older answers too: ner:600000.SH-stockCN */
export function decodeNerLink(link = ''): NerTarget | null {
  const rest = /^#?ner:(.*)$/s.exec(link)?.[1];
  if (rest === undefined) return null;
  let target: unknown;
  try {
    target = JSON.parse(decodeURIComponent(rest));
  } catch {
    const dash = rest.lastIndexOf('-');
    target = { id: rest.slice(0, dash), type: rest.slice(dash + 1) };
  }
  return parseNerTarget(target);
}
