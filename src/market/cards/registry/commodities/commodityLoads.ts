/*
 * Loads the data behind the commodity cards: seat ratios, top-twenty holdings, contracts of the
 * same product and related assets. The report loaders pass codes through `codeFor`, send a command
 * with `run` and read cells by position, so a change to the column list of a command means
 * changing the cell numbers below it. Rows that cannot be used are dropped, and an empty list
 * means there is nothing to show. `relatedAssets` builds on `sameProductContracts` for one of its
 * kinds.
 */
import dayjs from 'dayjs';
import { textOf } from '~/app/base/records/read';
import { forAccount } from '~/app/net/forAccount';
import { reportGatewayCommand } from '~/market/data/api/reportGateway';
import { normalizeReportDate, parseReportNumber } from '~/market/data/api/reportValues';
import { commandCode } from '~/market/data/client/commandCode';
import { quoteLiteral } from '~/market/data/client/quoteLiteral';
import { queryRows } from '~/market/data/lists/queryRows';
import { cellValueText, readColumn } from '~/market/data/quotes/quoteCells';
import { reportRows } from '../replyRows';
import { commodityProductCode, relatedFuturesOf, commoditySectorIdOf } from './commodityTables';

/** Rankings and contracts change during the day: they serve the cards of one visit. */
const BRIEFLY = { minutes: 1 };

/**
 * Codes are written into the command text without quotes, so they pass through here first. When
 * `commandCode` yields nothing, the load fails with the given text before a request is sent.
 */
const codeFor = (code: string, failure = 'MISSING_ZOLT_CODE') => {
  const safe = commandCode(code);
  if (!safe) throw new Error(failure);
  return safe;
};
const run = async (command: string, failure: string, signal: AbortSignal) =>
  reportRows(await reportGatewayCommand(command, signal), failure);
/**
 * From thirty days ago to today, as in 20240131. It is worked out at each load, so the range moves
 * on with the date.
 */
const lastMonth = () => [dayjs().subtract(30, 'day'), dayjs()].map((day) => day.format('YYYYMMDD'));

interface CommoditySeat {
  name: string;
  /** 0 to 1. */
  longRatio: number;
}

/** Whether the three largest groups of members expect rising prices. */
export const commoditySeats = forAccount(
  (zoltCode: string) =>
    async (signal): Promise<CommoditySeat[]> => {
      const code = codeFor(zoltCode);
      const [standard] = await run(
        `report name=Future.CommodityFutures.StandardContract22 zoltcode=${code} showcolumnname=_standardContractCode`,
        'COMMODITY_REPORT_REQUEST_FAILED',
        signal,
      );
      // The reply to the first report names the product; if it has no usable cell, the product
      // code derived from the contract takes its place.
      const product = codeFor(textOf(standard?.(0)) || commodityProductCode(code), 'MISSING_PRODUCT_CODE');
      const [start, end] = lastMonth();
      // Newest date first and largest long holding first within it, so the three rows requested
      // come from the top of the latest ranking.
      const rows = await run(
        `report name=Future.CommodityFutures.OpenInterestRanking22 ranks=[全部] products=[${product}] straddle=[空] contracts=[] startDate=[${start}] endDate=[${end}] lan=[cn] beginrownum=1 endrownum=3 showcolumnname=[_date,_rank,_memberShortName,_moreHolding,_emptyHolding,_companyId] sortname=[_date=desc,_moreHolding=desc]`,
        'COMMODITY_SEAT_RATIO_REQUEST_FAILED',
        signal,
      );
      return rows
        .flatMap((cell) => {
          // A number that cannot be parsed counts as 0 here. The row survives as long as the other
          // side is above zero.
          const [long = 0, short = 0] = [parseReportNumber(cell(3)), parseReportNumber(cell(4))];
          // Leaves the group's short name: 前五名合计 becomes 前五, and "Total Top 5" becomes "Top 5".
          const name = textOf(cell(2))
            .replace(/名合计/g, '')
            .replace(/total\s*/i, '');
          // The test for a positive sum also prevents a division by zero. Holdings of 300 long and
          // 200 short give 0.6.
          return name && long + short > 0 ? [{ name, longRatio: long / (long + short) }] : [];
        })
        .slice(0, 3);
    },
  BRIEFLY,
);

/**
 * `ratio` is long divided by short, and null when short is 0.
 */
export interface TopTwentyDay {
  date: string;
  long: number;
  short: number;
  ratio: number | null;
}

/** What the twenty largest members together hold, over the last eight days. */
export const commodityTopTwenty = forAccount(
  (zoltCode: string) =>
    async (signal): Promise<TopTwentyDay[]> => {
      const code = codeFor(zoltCode);
      const [active] = await run(
        `ZSS('${code}','s_info_code2','tradeDate=s_trade_date(zoltcode,now(),0)')`,
        'COMMODITY_ACTIVE_CONTRACT_REQUEST_FAILED',
        signal,
      );
      // The second cell is preferred and the first is used if that one is null or undefined. If
      // the text is still empty, the code that was asked for serves as the contract.
      const contract = codeFor(textOf(active?.(1) ?? active?.(0)) || code, 'MISSING_CONTRACT_CODE');
      const [start, end] = lastMonth();
      const rows = await run(
        `report name=Future.CommodityFutures.NetPositions20 products=[] contracts=[${contract}] startDate=[${start}] endDate=[${end}] lan=[cn] showcolumnname=[_date,_memberShortName,_moreHolding,_emptyHolding,_ratio,_netHolding] sortname=[_date=asc,_moreHolding=desc]`,
        'COMMODITY_TOP20_REQUEST_FAILED',
        signal,
      );
      // Sorting by date before cutting keeps the latest eight days, oldest first. The card relies
      // on this order when it takes the last entry as the newest.
      return rows
        .flatMap((cell) => {
          const [date, name] = [normalizeReportDate(cell(0)), textOf(cell(1))];
          const [long, short] = [parseReportNumber(cell(2)), parseReportNumber(cell(3))];
          // The reply also lists single members; the sum row is recognised by its name, in Chinese
          // or as "Top 20" with or without the space.
          const isSum = name.includes('前二十') || /top\s*20/i.test(name);
          // Unlike in the seat ratios, a missing figure drops the day and is not read as zero,
          // which would draw a false bar.
          if (!date || !isSum || long === undefined || short === undefined) return [];
          return [{ date, long, short, ratio: short ? long / short : null }];
        })
        .sort((one, other) => (one.date < other.date ? -1 : 1))
        .slice(-8);
    },
  BRIEFLY,
);

/**
 * Codes are trimmed and put in upper case before the set compares them, so spellings that differ
 * in this alone merge. The first occurrence keeps its place, and blanks fall out.
 */
const distinct = (codes: string[]) =>
  [...new Set(codes.map((code) => code.trim().toUpperCase()))].filter(Boolean);
const THE_SAME_PRODUCT = 4;

/** All contracts of a product, the strongest first. */
export const sameProductContracts = forAccount(
  (zoltCode: string) =>
    async (signal): Promise<string[]> => {
      const code = codeFor(zoltCode);
      const rows = await run(
        `report name=Future.CommodityFutures.RelatedContract showcolumnname=[type,zoltCode] sortname=[type=desc] zoltCode=[${code}] date=[${dayjs().format('YYYY-MM-DD')}] lan=cn`,
        'COMMODITY_RELATED_CONTRACT_REQUEST_FAILED',
        signal,
      );
      // Without a row of this type the first one is used, which has the highest type because the
      // report sorts by type downwards.
      const related = rows.find((cell) => Number(cell(0)) === THE_SAME_PRODUCT) ?? rows[0];
      // Tries the related code, then the contract itself, then its product, and takes the first
      // that has a sector.
      const sector = [textOf(related?.(1)), code, commodityProductCode(code)]
        .map(commoditySectorIdOf)
        .find(Boolean);
      if (!sector) return [];
      const contracts = await queryRows(
        `QVSELECT ROW 1 TO 100 ZOLTCODE, NAME, CHANGERANGE ZSECTORS(${quoteLiteral(sector)}) ORDER BY CHANGERANGE DESC`,
      );
      return distinct(contracts.map((row) => cellValueText(readColumn(row, 'ZOLTCODE'))));
    },
  BRIEFLY,
);

export type RelatedKind = 'contracts' | 'futures' | 'stocks';
const FEW = 3;

export const relatedAssets = forAccount(
  (zoltCode: string, kind: RelatedKind) =>
    async (signal): Promise<string[]> => {
      // Futures come from a local table without a request and are not cut to `FEW`.
      if (kind === 'futures') return relatedFuturesOf(zoltCode);
      // Takes the head of the full list, so this tab shows the same leaders as the card with all
      // contracts.
      if (kind === 'contracts') return (await sameProductContracts.get(zoltCode)).slice(0, FEW);
      const rows = await run(
        `report name=Future.CommodityFutures.RelativeSecurity20 count=[3] isPre=[2] flag=[1] showcolumnname=_code zoltcode=${codeFor(commodityProductCode(zoltCode))}`,
        'COMMODITY_RELATED_STOCKS_REQUEST_FAILED',
        signal,
      );
      // Duplicates go before the cut, so they do not use up one of the three places.
      return distinct(rows.map((cell) => textOf(cell(0)))).slice(0, FEW);
    },
  BRIEFLY,
);
