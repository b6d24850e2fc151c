import { userKey } from '~/app/net/userKey';

/** The kinds of work to choose from, in this order. */
export const WORK_ROLES = [
  'fundEquity',
  'fundFixedIncome',
  'fintechQuant',
  'secResearch',
  'secPropTrading',
  'fundPrivateEq',
  'bankIb',
  'secWealth',
  'bankCorpFinance',
  'insInvest',
  'futResearch',
  'other',
] as const;

export type WorkRole = (typeof WORK_ROLES)[number];

/** Where nothing can be stored, a choice holds as long as the page is open. */
const unstored = new Map<string, string>();

const workRoleKey = (userId: string | undefined): string | null =>
  userId ? userKey('orvex_work_role:v2', encodeURIComponent(userId)) : null;

export function readWorkRole(userId: string | undefined): string | null {
  const key = workRoleKey(userId);
  if (!key) return null;
  try {
    return unstored.get(key) ?? localStorage.getItem(key);
  } catch {
    return unstored.get(key) ?? null;
  }
}

export function storeWorkRole(userId: string | undefined, role: WorkRole): void {
  const key = workRoleKey(userId);
  if (!key) return;
  unstored.delete(key);
  try {
    localStorage.setItem(key, role);
  } catch {
    unstored.set(key, role);
  }
}
