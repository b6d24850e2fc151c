/*
 * Holds both ends of four queries: builders that write a statement for trades, traded prices,
 * related sectors or the members of a sector, and parsers that turn the answer into typed rows.
 * The parsers read cells through reader, which tries several column names in turn. A builder that
 * has no code or key to ask for returns an empty string instead of a statement. Rows that lack
 * what identifies them to a reader, such as a name or a price, are dropped.
 */
import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { quoteLiteral } from '~/market/data/client/quoteLiteral';
import { cellNumber, cellValueText, normalizeCode, readColumn } from '~/market/data/quotes/quoteCells';

/** One trade. */
export interface TickRow {
  /**
   * Has to come out the same when a trade is sent twice, as the stream keeps its trades by this
   * id.
   */
  id: string;
  time: string;
  price: number | null;
  volume: number | null;
  turnover: number | null;
  /** "B" bought, "S" sold. */
  side: string;
}

/** What was traded at one price today. */
interface DealPriceRow {
  id: string;
  price: number;
  volume: number | null;
  buyVolume: number | null;
  sellVolume: number | null;
  bidRate: number | null;
}

export interface RelatedSectorRow {
  id: string;
  guid: string;
  zoltCode: string;
  name: string;
  changeRange: number | null;
  catalog: string;
}

interface ConstituentRow {
  id: string;
  zoltCode: string;
  name: string;
  price: number | null;
  changeRange: number | null;
  turnoverRate: number | null;
  peTtm: number | null;
  changeYearBegin: number | null;
  marketValue: number | null;
}

/**
 * Both readers take the first column that holds something. For text, empty counts as missing; for
 * numbers just null does, so a volume of 0 stays 0 and doesn't fall through to the next name.
 */
const reader = (row: QuoteRow) => ({
  text: (...names: string[]) => names.map((name) => cellValueText(readColumn(row, name))).find(Boolean) ?? '',
  number: (...names: string[]) =>
    names.map((name) => cellNumber(readColumn(row, name))).find((value) => value !== null) ?? null,
});

/** The trades from the `first` to the `last` one, counted from the latest. */
export function buildTickQuery(zoltCode: string, first = 1, last = 255, isLive = false): string {
  const code = normalizeCode(zoltCode);
  if (!code) return '';
  // Rows are counted backwards, so the farther end comes first: first 256 and last 510 give "ROW
  // -510 TO -256". Just the live form carries a latency.
  return `MDSELECT ROW -${last} TO -${first} TIME, MATCH, VOLUME, TURNOVER, TURNOVER AS TURNOVERFORMATVALUE, TICKINDEX, DEALDIRECTION, ZOLTCODE, NAME, NAME_EN, ZOLTTYPE, CATALOG ZCODE ${quoteLiteral(code)} FROM tick WHERE TURNOVER >= 0${isLive ? ' LATENCY(5000 MS)' : ''}`;
}

/**
 * Keyed by the number as text. A missing direction becomes "null", which isn't in the table, so
 * the side falls back to the row's own CATALOG or ZOLTTYPE.
 */
const SIDES: Partial<Record<string, string>> = { 1: 'B', 0: 'S' };

/**
 * A row needs a time or a price to count as a trade; one with neither is dropped after mapping.
 */
export const parseTickRows = (rows: readonly QuoteRow[]): TickRow[] =>
  rows
    .map((row, index) => {
      const { text, number } = reader(row);
      const time = text('TIME');
      // The place in the batch stands in when the row brings no index of its own.
      const place = text('TICKINDEX', 'ID') || index;
      return {
        id: [text('ZOLTCODE').toUpperCase(), time, text('MATCH'), text('VOLUME'), place].join('-'),
        time,
        price: number('MATCH'),
        volume: number('VOLUME'),
        turnover: number('TURNOVER', 'TURNOVERFORMATVALUE'),
        side: SIDES[String(number('DEALDIRECTION'))] ?? text('CATALOG', 'ZOLTTYPE'),
      };
    })
    .filter(({ time, price }) => time || price !== null);

/** Volumes of the mainland's two large exchanges come in shares. */
const inLots = (zoltCode: string) => /\.(SH|SZ)$|^\d{6}$/.test(normalizeCode(zoltCode));

/**
 * An empty code passes straight through && and is returned as the empty statement.
 */
export const buildDealPriceQuery = (zoltCode: string): string => {
  const code = normalizeCode(zoltCode);
  return (
    code &&
    `MDSELECT match,volume,buyvolume,sellvolume,bidrate ZCODE ${quoteLiteral(code)} FROM transactionbyprice LATENCY(500 MS)`
  );
};

/** Lowest price first. */
export const parseDealPriceRows = (rows: readonly QuoteRow[], zoltCode: string): DealPriceRow[] =>
  rows
    .flatMap((row, index) => {
      const { text, number } = reader(row);
      const price = number('match');
      if (price === null) return [];
      // With 600000.SH a volume of 300 becomes 3 lots; with 0700.HK it stays 300. A missing volume
      // stays null and doesn't turn into 0.
      const lots = (name: string) => {
        const volume = number(name);
        return volume !== null && inLots(zoltCode) ? volume / 100 : volume;
      };
      return {
        id: text('tickindex', 'id') || `deal-price-${price}-${index}`,
        price,
        volume: lots('volume'),
        buyVolume: lots('buyvolume'),
        sellVolume: lots('sellvolume'),
        bidRate: number('bidrate'),
      };
    })
    .sort((one, other) => one.price - other.price);

export function buildRelatedSectorQuery(zoltCode: string): string {
  // Capitalised because the shorthand in the request below turns the variable's name into the JSON
  // key; renaming it would change what is sent. The same goes for Key and Version.
  const ZoltCode = normalizeCode(zoltCode);
  if (!ZoltCode) return '';
  // Key and version belong together: 600000.SH asks for StockIndexSectors at 1.0.0, 0700.HK for
  // StockIndexSectors_2 at 1.0.1.
  const [Key, Version] = /\.(SH|SZ)$/.test(ZoltCode)
    ? ['StockIndexSectors', '1.0.0']
    : ['StockIndexSectors_2', '1.0.1'];
  const request = JSON.stringify({
    Object: 'Kv5',
    Version,
    Subject: 'Sector',
    Operation: 'FetchData',
    TerminalType: 'S18',
    Parameter: { Key, Value: { ZoltCode } },
  });
  // The JSON travels inside the statement as a quoted literal, so quoteLiteral has to wrap it
  // whole.
  return `QVSELECT NAME, CHANGERANGE, CATALOG, GUID, ZOLTCODE, NAME_EN, ZOLTTYPE ZCODES (SELECT ZOLTCODE FROMCOORD (${quoteLiteral(request)}) OPTION(SVC_NAME = 'GRS.Stock')) LATENCY(500 MS)`;
}

export const parseRelatedSectorRows = (rows: readonly QuoteRow[]): RelatedSectorRow[] =>
  rows.flatMap((row, index) => {
    const { text, number } = reader(row);
    const [name, guid, zoltCode] = [text('NAME'), text('GUID'), text('ZOLTCODE').toUpperCase()];
    if (!name || name === '--') return [];
    // The index counts skipped rows too, so it is the place in the answer and not in the result.
    const id = guid || zoltCode || `sector-${index}`;
    return { id, guid, zoltCode, name, changeRange: number('CHANGERANGE'), catalog: text('CATALOG') };
  });

export function buildConstituentQuery(sector: RelatedSectorRow | undefined): string {
  // The first that isn't empty wins: guid, then code, then catalog. Without a sector, as before
  // the list has loaded, there is no key and the statement is empty.
  const key = sector?.guid || sector?.zoltCode || sector?.catalog;
  return key
    ? `QVSELECT ROW 1 TO 1000 NAME, MATCH, CHANGERANGE, CHANGEHANDRATE, PE_TTM, CHANGEYEARBEGIN, CAPITALMARKETVALUE, ZOLTCODE, NAME_EN, ZOLTTYPE, CATALOG ZSECTORS(${quoteLiteral(key)}) ORDER BY CHANGERANGE DESC LATENCY(500 MS)`
    : '';
}

export const parseConstituentRows = (rows: readonly QuoteRow[]): ConstituentRow[] =>
  rows.flatMap((row, index) => {
    const { text, number } = reader(row);
    const [name, zoltCode] = [text('NAME'), text('ZOLTCODE').toUpperCase()];
    // "--" counts as no name, just as an empty cell does.
    if (!name || name === '--') return [];
    return {
      id: zoltCode || `constituent-${index}`,
      zoltCode,
      name,
      price: number('MATCH'),
      changeRange: number('CHANGERANGE'),
      turnoverRate: number('CHANGEHANDRATE'),
      peTtm: number('PE_TTM'),
      changeYearBegin: number('CHANGEYEARBEGIN'),
      marketValue: number('CAPITALMARKETVALUE'),
    };
  });
