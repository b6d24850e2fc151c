import { randomUUID } from 'node:crypto';
import { users } from '../world';
import { connectorTable, type ConnectorEntry } from './connectorTable';

interface Connection {
  enabled: boolean;
}

/** By user and code. */
const connections = new Map<string, Connection>();
const keyOf = (userId: string, code: string) => `${userId} ${code}`;

/** A page on which somebody is asked whether he agrees. */
export interface Consent {
  id: string;
  userId: string;
  entry: ConnectorEntry;
  /** A registration makes an application; only then can its user agree to be read. */
  asksFor: 'registration' | 'access';
  /** Where he goes afterwards; without it the provider tells the platform by itself. */
  returnTo?: string;
  answer?: boolean;
}

const consents = new Map<string, Consent>();
/** What users come back with, each for one time. */
const codes = new Map<string, Consent>();

export function resetConnectors(): void {
  connections.clear();
  consents.clear();
  codes.clear();
  connections.set(keyOf(users[0].userid, 'research-mailbox'), { enabled: false });
}

resetConnectors();

export const connectionOf = (userId: string, code: string) => connections.get(keyOf(userId, code));
export const findConnector = (code: string) => connectorTable.find((entry) => entry.code === code);

/** By one of its names, as a question has it; undefined when the user has none such that is on. */
export const enabledConnector = (userId: string, name: string): ConnectorEntry | undefined =>
  connectorTable.find(
    ({ code, nameCn, nameEn }) =>
      [nameCn, nameEn].includes(name) && connectionOf(userId, code)?.enabled === true,
  );

export function connect(userId: string, code: string, enabled = true): void {
  connections.set(keyOf(userId, code), { enabled });
}

export const disconnect = (userId: string, code: string) => connections.delete(keyOf(userId, code));

export function askForConsent(consent: Omit<Consent, 'id' | 'answer'>): Consent {
  const id = randomUUID();
  const asked = { ...consent, id };
  consents.set(id, asked);
  return asked;
}

export const findConsent = (id: string) => consents.get(id);

/** Gives the code with which the user goes back; "" when he has refused or needs none. */
export function answerConsent(consent: Consent, answer: boolean): string {
  consent.answer = answer;
  if (!answer) return '';
  if (!consent.returnTo) {
    // The user of an application of his own still switches it on.
    if (consent.asksFor === 'access') connect(consent.userId, consent.entry.code, false);
    return '';
  }
  const code = randomUUID();
  codes.set(code, consent);
  return code;
}

/** True once, for whoever has begun it. */
export function redeemCode(userId: string, code: string, state: string): boolean {
  const consent = codes.get(code);
  if (!consent || consent.userId !== userId || consent.id !== state) return false;
  codes.delete(code);
  connect(userId, consent.entry.code);
  return true;
}
