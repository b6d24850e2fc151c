import { type Fields, isRecord, numberOf, recordOf, recordsOf, textOf } from '~/app/base/records/read';
import { callService, ServiceError, type ServiceCall } from '~/app/net/callService';
import { isSessionError } from '~/app/net/sessionRecovery';
import { withTimeLimit } from '~/app/net/withTimeLimit';

/** Links connect advisors with their clients; all of it lies under this path. */
const BASE = '/aggregation/upstream/api/v0/link';

/** Whole numbers without leading zeros; they become part of an address. */
export const isRelationshipId = (value: string): boolean => /^[1-9]\d*$/.test(value);

/** Ids come as texts or numbers; one that JavaScript has rounded would name something else and is "". */
export const linkIdOf = (value: unknown): string =>
  typeof value === 'number' && !Number.isSafeInteger(value) ? '' : textOf(value);

/** `read` makes what the caller wants from the reply: `readRecord`, `readPage`, or its own. */
export const getFromLink = <Data>(
  path: string,
  read: ServiceCall<Data>['read'],
  params?: object,
  send?: ServiceCall<Data>['send'],
): Promise<Data> =>
  withTimeLimit((signal) =>
    callService({ url: BASE + path, params, read, send, signal, useGlobalController: false }),
  );

/** In its own words or by 404; a service in trouble also answers in an envelope, with the code of a server's failure. */
function isAbsence({ code, status, reply }: ServiceError): boolean {
  if (status) return status === 404;
  const isInTrouble = Number(code) >= 500 && Number(code) < 600;
  return recordOf(reply).success === false && !isInTrouble && !isSessionError(reply);
}

/** Undefined where the service answers that it has no such thing. */
export const orNone = <Data>(answer: Promise<Data>): Promise<Data | undefined> =>
  answer.catch((error: unknown) => {
    if (error instanceof ServiceError && isAbsence(error)) return undefined;
    throw error;
  });

/** Gives the reply's data. Never sent twice: the service may have done it already. */
export const postToLink = (
  path: string,
  params: object,
  { base = BASE, ...parts }: { base?: string } & Pick<ServiceCall<unknown>, 'headers' | 'send'> = {},
): Promise<unknown> =>
  withTimeLimit((signal) =>
    callService({
      ...parts,
      url: base + path,
      method: 'POST',
      params,
      read: (data) => data,
      signal,
      useGlobalController: false,
    }),
  );

/** Of a single thing; it comes with or without an envelope. */
export const readRecord = (data: unknown, reply: unknown): Fields =>
  isRecord(data) ? data : recordOf(reply);

interface LinkPage {
  rows: Fields[];
  /** Whether others follow the page; undefined where the service doesn't say. */
  isFollowed: (page: number, pageSize: number) => boolean | undefined;
}

/** The list in a reply, which lies in up to two envelopes. */
export function rowsIn(reply: unknown, envelopes = 2): Fields[] | undefined {
  if (Array.isArray(reply)) return recordsOf(reply as Fields[]);
  if (!envelopes) return undefined;
  const { data, list, items, records } = recordOf(reply);
  for (const place of [data, list, items, records]) {
    const rows = rowsIn(place, envelopes - 1);
    if (rows) return rows;
  }
  return undefined;
}

/** A reply without a list is a failure: "nothing there" would be a lie. */
export function readPage(data: unknown, reply: unknown): LinkPage {
  const around = readRecord(data, reply);
  const rows = rowsIn(reply);
  if (!rows) throw new Error('A list was expected');
  const [pages, total] = [numberOf(around.pages), numberOf(around.total)];
  return {
    rows,
    isFollowed: (page, pageSize) => {
      if (pages) return page < pages;
      return total === undefined ? undefined : page * pageSize < total;
    },
  };
}

const REMARK_LENGTH = 30;

/** Advisors and clients give each other names that only they themselves see. */
export async function renameContact(
  targetType: 'DIGITAL_HUMAN' | 'USER',
  targetId: string,
  remark: string,
): Promise<void> {
  const remarkName = remark.trim();
  if (!isRelationshipId(targetId) || [...remarkName].length > REMARK_LENGTH)
    throw new Error('Invalid remark');
  if ((await postToLink('/contacts/remark', { targetType, targetId, remarkName })) !== true)
    throw new Error('Rename failed');
}
