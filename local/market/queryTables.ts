import { chance } from './chance';
import { companyTables } from './companyTables';
import type { DataTable } from './DataTable';
import type { Value } from './frames';
import { quoteOf } from './prices';
import { QueryError } from './queryError';
import type { Statement } from './queryParse';
import type { Relation } from './querySelect';
import { findSecurity } from './securities';
import { type DocumentList, documentsOf } from './securityDocuments';
import { allHours, dateText, tradingDay, tradingHoursOf, type Session } from './sessions';

type Row = Record<string, Value>;

/** How bull and bear certificates on a Hong Kong share split the money put into them. */
const certificates: DataTable<Statement> = {
  columns: { ZOLTCODE: 'text', TRADINGDATE: 'text', BULLPERCENT: 'number', BEARPERCENT: 'number' },
  rows({ fixed = '' }) {
    const security = findSecurity(fixed);
    if (security?.kind !== 'hk') return [];
    const bulls = Math.round(3000 + 4000 * chance(`${security.code} bulls`)) / 100;
    return [
      {
        ZOLTCODE: security.code,
        TRADINGDATE: dateText(tradingDay(0)),
        BULLPERCENT: bulls,
        BEARPERCENT: 100 - bulls,
      },
    ];
  },
};

/** What was bought of a fund today, and given back: the amount is the shares at today's price. */
const etfOrders: DataTable<Statement> = {
  columns: {
    ZOLTCODE: 'text',
    ETFBUYNUMBER: 'number',
    ETFBUYAMOUNT: 'number',
    ETFBUYMONEY: 'number',
    ETFSELLNUMBER: 'number',
    ETFSELLAMOUNT: 'number',
    ETFSELLMONEY: 'number',
  },
  rows({ where }) {
    const asked = where.find(({ column }) => column.toUpperCase() === 'ZOLTCODE');
    const security = findSecurity(asked?.value ?? '');
    if (security?.kind !== 'etf') return [];
    const quote = quoteOf(security);
    const side = (name: string) => {
      const shares =
        Math.round((quote.volume * 0.02 * (0.5 + chance(`${security.code} ${name}`))) / 1e4) * 1e4;
      return [Math.max(1, Math.round(shares / 9e5)), shares, Math.round(shares * quote.close)];
    };
    const [buy, sell] = [side('buy'), side('sell')];
    return [
      {
        ZOLTCODE: security.code,
        ETFBUYNUMBER: buy[0],
        ETFBUYAMOUNT: buy[1],
        ETFBUYMONEY: buy[2],
        ETFSELLNUMBER: sell[0],
        ETFSELLAMOUNT: sell[1],
        ETFSELLMONEY: sell[2],
      },
    ];
  },
};

/** Tables by their full names in lower case. A screen that needs another one adds it here. */
const tables: Record<string, DataTable<Statement>> = {
  'quotedata.pagewac/count': certificates,
  'etfcomprehensive.wholeetfdata': etfOrders,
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

const documents = (list: DocumentList): DataTable<Record<string, unknown>> => ({
  columns: {
    ID: 'text',
    DATE: 'text',
    TITLE: 'text',
    SOURCE: 'text',
    ABSTRACT: 'text',
    CONTENT: 'text',
    ZOLTCODE: 'text',
  },
  rows: ({ ZoltCode }) =>
    documentsOf(ZoltCode, list).map(({ id, date, title, source, summary }) => ({
      ID: id,
      DATE: date,
      TITLE: title,
      SOURCE: source,
      ABSTRACT: list === 'BigEvent' ? summary : null,
      CONTENT: list === 'BigEvent' ? summary : null,
      ZOLTCODE: String(ZoltCode),
    })),
});

/** What a coordinator answers, by the key of its payload's parameter or, where that has none, by its object. */
const coordinators: Record<string, DataTable<Record<string, unknown>>> = {
  ...companyTables,
  StockIndexSectors: sectorsOf,
  StockIndexSectors_2: sectorsOf,
  News: documents('News'),
  MutiInfos: documents('MutiInfos'),
  BigEvent: documents('BigEvent'),
  NA: documents('NA'),
  Report: documents('Report'),
};

export function dataTable(statement: Statement): Relation<Row> {
  const { table = '', payload } = statement;
  if (payload === undefined) return relationOf(tables[table], statement, `unknown table ${table}`);
  const { name, value } = requestIn(payload);
  return relationOf(coordinators[name], value, `unknown request ${name}`);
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

interface Payload {
  Object?: string;
  Parameter?: Record<string, unknown> & { Key?: string; Value?: Record<string, unknown> };
}

function requestIn(payload: string): { name: string; value: Record<string, unknown> } {
  try {
    const { Object: object = '', Parameter: parameter = {} } = JSON.parse(payload) as Payload;
    const { Key: key, Value: value = {} } = parameter;
    return key === undefined ? { name: object, value: parameter } : { name: key, value };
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
