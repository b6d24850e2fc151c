import { listOf, numberOf, recordOf, textOf } from '~/app/base/records/read';

/** "walkthrough" begins with a sample, "simulated" with virtual cash. */
export type PortfolioBuilderMode = 'manual' | 'simulated' | 'walkthrough';

export interface PortfolioBuilderRow {
  code: string;
  name: string;
  quantity: number;
  /** Of one share. */
  cost: number;
}

export interface PortfolioBuilderResult {
  name: string;
  /** Only of a simulated portfolio. */
  cash?: number;
  rows: PortfolioBuilderRow[];
}

/** What the sheet begins with. Plain data: the host may show the sheet in a page of its own. */
export interface PortfolioBuilderData {
  mode: PortfolioBuilderMode;
  initialRows?: PortfolioBuilderRow[];
  nameDefault?: string;
  cashDefault?: number;
  submitting?: boolean;
}

/** The result as it comes back through the host. */
export function readBuilderResult(payload: unknown): PortfolioBuilderResult {
  const { name, cash, rows } = recordOf(payload);
  return {
    name: textOf(name),
    cash: numberOf(cash),
    rows: listOf(rows).map((row) => {
      const fields = recordOf(row);
      return {
        code: textOf(fields.code),
        name: textOf(fields.name),
        quantity: numberOf(fields.quantity) ?? 0,
        cost: numberOf(fields.cost) ?? 0,
      };
    }),
  };
}
