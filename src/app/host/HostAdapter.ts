import type { createHostAdapter } from './createHostAdapter';

/** The one object through which the application reaches the native host; see `getHostAdapter`. */
export type HostAdapter = ReturnType<typeof createHostAdapter>;

/** Sent to the host as JSON text: the verb and its arguments. */
export interface NativeCommand {
  operate: string;
  data?: Record<string, unknown>;
}

/** What the host tells of its user; accounts that come from other products lack some of it. */
export interface BridgeUserInfo {
  userid?: string | number;
  userId?: string | number;
  zoltUserId?: string | number;
  id?: string | number;
  accountID?: string | number;
  loginname?: string;
  phone?: string | number;
  /** Whether he has an account for trading: true or "YES". */
  isOpenUser?: boolean | string;
  /** Of the host app, dotted. */
  version?: string;
}
