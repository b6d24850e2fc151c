import type { ColumnKind, Value } from './frames';
import { QueryError } from './queryError';
import type { Statement } from './queryParse';
import type { Relation } from './querySelect';
import { findSecurity } from './securities';
import { allHours, tradingHoursOf, type Session } from './sessions';

type Row = Record<string, Value>;

interface DataTable<Source> {
  columns: Record<string, ColumnKind>;
  rows(source: Source): Row[];
}

/** Tables by their full names in lower case. A screen that needs another one adds it here. */
const tables: Record<string, DataTable<Statement>> = {
  'quotestd.codebaseinfo': {
    columns: { ZOLTCODE: 'text', TRADETIMECODE: 'text' },
    rows({ collect = '' }) {
      const security = findSecurity(collect);
      return security ? [{ ZOLTCODE: security.code, TRADETIMECODE: tradingHoursOf(security).id }] : [];
    },
  },
  'quotestd.tradetimeinfo': {
    columns: {
      TRADEID: 'text',
      TRADEINFO: 'text',
      MARKET: 'text',
      TIMEZONE: 'number',
      OFFSET: 'number',
      STARTDATE: 'text',
      ENDDATE: 'text',
      SUFFIX: 'text',
    },
    rows: () =>
      allHours.map(({ id, sessions }) => ({
        TRADEID: id,
        TRADEINFO: `[${sessions.map(sessionText).join()}]`,
        MARKET: id,
        TIMEZONE: 8,
        OFFSET: 0,
        STARTDATE: '20000101',
        ENDDATE: null,
        SUFFIX: null,
      })),
  },
};

const sectorsOf: DataTable<Record<string, unknown>> = {
  columns: { ZOLTCODE: 'text' },
  rows: ({ ZoltCode }) =>
    (findSecurity(String(ZoltCode))?.sectors ?? []).map((sector) => ({ ZOLTCODE: sector })),
};

/** What a coordinator answers, by the key in its payload. */
const coordinators: Record<string, DataTable<Record<string, unknown>>> = {
  StockIndexSectors: sectorsOf,
  StockIndexSectors_2: sectorsOf,
};

export function dataTable(statement: Statement): Relation<Row> {
  const { table = '', payload } = statement;
  if (payload === undefined) return relationOf(tables[table], statement, `unknown table ${table}`);
  const { Key = '', Value: value = {} } = parameterOf(payload);
  return relationOf(coordinators[Key], value, `unknown request ${Key}`);
}

function relationOf<Source>(
  table: DataTable<Source> | undefined,
  source: Source,
  fault: string,
): Relation<Row> {
  if (!table) throw new QueryError(fault);
  const columns = Object.entries(table.columns).map(([name, kind]) => [
    name,
    { kind, read: (row: Row) => row[name] },
  ]);
  return { columns: Object.fromEntries(columns) as Relation<Row>['columns'], rows: () => table.rows(source) };
}

function parameterOf(payload: string): { Key?: string; Value?: Record<string, unknown> } {
  try {
    return (JSON.parse(payload) as { Parameter?: object }).Parameter ?? {};
  } catch {
    throw new QueryError('the payload is no JSON');
  }
}

/** Clock times of one session: "T" is the trading day, "D" the evening before it. */
function sessionText(session: Session): string {
  const clock = (minute: number) => {
    const ofDay = (minute + 1440) % 1440;
    const two = (value: number) => String(value).padStart(2, '0');
    return `${minute < 0 ? 'D' : 'T'}${two(Math.floor(ofDay / 60))}:${two(ofDay % 60)}`;
  };
  return session.map(clock).join('-');
}
