/*
 * Asks the report service for the members of an index on one day, the biggest rise first, and
 * turns the rows into plain records. For indices with a certain form of code, a second request
 * adds why each member belongs to them. A failure of the first request reaches the caller; a
 * failure of the second just leaves the reasons empty.
 */
import { recordOf, textOf } from '~/app/base/records/read';
import { getAppLanguage } from '~/i18n/appLanguage';
import { reportGatewayCommand } from '~/market/data/api/reportGateway';
import { parseReportNumber, toYmd } from '~/market/data/api/reportValues';
import { commandCode } from '~/market/data/client/commandCode';
import { reportRows } from '~/market/cards/registry/replyRows';

export interface IndexMover {
  zoltCode: string;
  name: string;
  changePercent?: number;
  latestPrice?: number;
  /** In ten thousands. */
  turnoverWan?: number;
  /** Why the index holds it; "" when nobody says. */
  inclusionReason: string;
}

/**
 * The request asks for eleven rows, so ten can remain when the index itself is among them and is
 * filtered out.
 */
const MOST = 10;
/** Says nothing about the company. */
const NO_REASON = '概念板块';

async function loadReasons(codes: string[]): Promise<Map<string, string>> {
  const lan = getAppLanguage() === 'en-US' ? 'en_US' : 'zh_CN';
  const reply = await reportGatewayCommand(
    `report name=Index.QueryConceptThemeInclusionReason zoltCode=[${codes.join(',')}] SecID=[] SecName=[] showcolumnname=[zoltCode,inclusionReason] sort=[inclusionDate=DESC] lan=[${lan}]`,
  );
  const { columnNames } = recordOf(recordOf(reply).data);
  // With named columns the cells are found by name, otherwise by their place in showcolumnname.
  const [code, reason] = Array.isArray(columnNames) ? ['zoltCode', 'inclusionReason'] : [0, 1];
  // Blank reasons and NO_REASON do not enter the map, so the later lookup falls back to an empty
  // text.
  return new Map(
    reportRows(reply, 'INDEX_INCLUSION_REASONS_RESPONSE_FAILED')
      .map((cell) => [textOf(cell(code)), textOf(cell(reason))] as const)
      .filter(([zoltCode, text]) => zoltCode && text && text !== NO_REASON),
  );
}

/** The ten members of an index that have risen most today. */
export async function loadIndexTopMovers(index: string, date = toYmd(new Date())): Promise<IndexMover[]> {
  const [code, day] = [commandCode(index), date.replace(/-/g, '')];
  // Checks the shape alone: 2024-05-06 has become 20240506 by now and passes, as any eight digits
  // do.
  if (!code || !/^\d{8}$/.test(day)) throw new Error('INVALID_INDEX_TOP_MOVERS_REQUEST');
  const lan = getAppLanguage() === 'en-US' ? 'EN' : 'CN';
  const reply = await reportGatewayCommand(
    `report name=Kv9.Index.IndexSecRate22 zoltCode=[${code}] startDate=[${day}] endDate=[${day}] sort=[2=desc] calFlag=[1] lan=${lan} pageno=1 pagesize=11`,
  );
  const movers = reportRows(reply, 'INDEX_TOP_MOVERS_RESPONSE_FAILED')
    .map((cell) => {
      // The card divides by ten thousand once more: 250,000,000 is kept as 25,000 and shown as
      // 2.50亿. Undefined is passed on, as dividing it would give NaN.
      const turnover = parseReportNumber(cell(8));
      return {
        zoltCode: textOf(cell(0)).toUpperCase(),
        name: textOf(cell(1)),
        changePercent: parseReportNumber(cell(2)),
        latestPrice: parseReportNumber(cell(6)),
        turnoverWan: turnover === undefined ? undefined : turnover / 10_000,
        inclusionReason: '',
      };
    })
    .filter(({ zoltCode }) => zoltCode !== code)
    .slice(0, MOST);
  const codes = movers.flatMap(({ zoltCode }) => commandCode(zoltCode) || []);
  // 884001.QZ goes on to ask for reasons; 885001.QZ, or a list without usable codes, returns here.
  if (!/^884.*\.QZ$/.test(code) || !codes.length) return movers;
  // Without its reasons the list is still worth reading.
  const reasons = await loadReasons(codes).catch(() => new Map<string, string>());
  return movers.map((mover) => ({ ...mover, inclusionReason: reasons.get(mover.zoltCode) ?? '' }));
}
