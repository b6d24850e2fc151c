import { isRecord, listOf, recordOf, textOf } from '~/app/base/records/read';
import { callService } from '~/app/net/callService';
import { forAccount } from '~/app/net/forAccount';
import { postForReply } from './postForReply';

/** A watchlist, as the service lists it. */
export interface CustomSector {
  sectorId?: string | number;
  id?: string | number;
  sectorName?: string;
  name?: string;
}

const BASE = '/api/assets/custom-sector';

const wholeReply = (_data: unknown, reply: unknown) => reply;

/** The id of the user's default watchlist, the first one; "" without any. */
export function sectorIdOf(reply: unknown): string {
  const sectors = listOf(Array.isArray(reply) ? reply : recordOf(reply).data);
  const { sectorId, id } = recordOf(sectors.find(isRecord));
  return textOf(sectorId ?? id);
}

const sectorList = forAccount(
  () => (signal) => callService({ url: `${BASE}/basic-info`, signal, read: wholeReply }),
  {
    // Whoever has no watchlist yet may make one elsewhere.
    keeps: (reply) => sectorIdOf(reply) !== '',
  },
);

export const loadCustomSectors = (): Promise<unknown> => sectorList.get();

export const firstCustomSectorId = async (): Promise<string> => sectorIdOf(await loadCustomSectors());

interface SectorDay {
  sectorId: string;
  /** Today, as YYYYMMDD. */
  date?: string;
}

export const getSectorElements = ({ sectorId, date }: SectorDay, signal?: AbortSignal): Promise<unknown> =>
  callService({ url: `${BASE}/elements`, params: { sectorId, date }, signal, read: wholeReply });

const elements = forAccount(
  (sectorId: string, date?: string) => (signal) => getSectorElements({ sectorId, date }, signal),
  {
    minutes: Number.POSITIVE_INFINITY,
  },
);

/** Always asks, once for all who ask meanwhile; `peekSectorElements` has the last answer for the first display. */
export async function loadSectorElements({ sectorId, date }: SectorDay): Promise<unknown> {
  if (!textOf(sectorId)) throw new Error('sectorId is required');
  return elements.reload(sectorId, date);
}

export const peekSectorElements = ({ sectorId, date }: SectorDay): unknown => elements.peek(sectorId, date);

/** After every change of a watchlist. */
export const invalidateSectorElements = (sectorId: string): void => elements.forget(sectorId);

export async function createCustomSector(sector: {
  parentSectorId: string;
  sectorName: string;
  sectorType: number;
}): Promise<unknown> {
  const reply = await postForReply(`${BASE}/sectors`, sector);
  if (reply && recordOf(reply).success !== false) sectorList.forget();
  return reply;
}

export const adjustSectorElements = (change: {
  sectorId: string;
  addList: string[];
  removeList: string[];
  addTop: boolean;
  source: string;
}): Promise<unknown> => postForReply(`${BASE}/elements/adjust`, change);

/** Takes every code of the list, in the new order. */
export const sortSectorElements = (order: { sectorId: string; sort: string[] }): Promise<unknown> =>
  postForReply(`${BASE}/elements/sort`, order);

/** Whether a write succeeded, and what the service says about it. */
export function parseSectorReply(reply: unknown): { success: boolean; message: string } {
  const { success, message, data } = recordOf(reply);
  const words = [recordOf(data).message, message].find((text) => typeof text === 'string' && text.trim());
  return { success: success === true, message: textOf(words) };
}
