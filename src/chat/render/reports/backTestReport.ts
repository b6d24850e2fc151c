import type { A2AClient } from '~/chat/engine/client/A2AClient';
import { createJsonRpcRequest } from '~/chat/engine/client/createJsonRpcRequest';

export interface HoldingEntry {
  /** Year, month and day, joined by "-". */
  date: string;
  code: string;
  name: string;
  /** Weight as a fraction of 1. */
  value: number;
}

export interface AttributionEntry {
  detAssetName: string;
  detAssetCode: string;
  /** Market value of the holding. */
  detEAmount: number;
  detDurIncome: number;
  /** In percent. */
  detDurYield: number | string;
}

export interface BackTestReport {
  /** The strategy's manual, as markdown. */
  metricProject?: string;
  portfolioHoldingsData?: HoldingEntry[] | null;
  performanceAttributionList?: AttributionEntry[] | null;
}

/** What the agent keeps of the back-test behind a component; null when it can't be had. */
export async function loadBackTestReport(
  client: A2AClient | null,
  id: string,
): Promise<BackTestReport | null> {
  const request = createJsonRpcRequest('queryEditInfo', { id, versionFlag: false });
  const reply = await client?.sendMessage(request);
  const [result] = [reply?.result].flat() as ({ currentState?: BackTestReport } | undefined)[];
  return result?.currentState ?? null;
}
