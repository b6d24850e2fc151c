import { listOf, recordOf, textOf } from '~/app/base/records/read';
import { requestOther } from '~/app/net/requestLayer';
import { toYmd } from './reportValues';

const callOptionService = (operation: string, body: object): Promise<unknown> =>
  requestOther({
    url: `/Zolt.Option.WebService/api/ova/${operation}?r=${Math.random()}&lan=cn`,
    method: 'POST',
    headers: { 'Content-Type': 'application/json; charset=UTF-8' },
    params: body,
    includeErrorBody: true,
    // It only reads.
    retryOnSessionError: true,
  });

/** The options of a Hong Kong stock that trade on the day after the given one. */
export async function loadHkOptionChain(code: string, date = new Date()): Promise<unknown> {
  const offset = { date: toYmd(date), period: 'D', exchange: 'HKEX', offset: 1 };
  const days = recordOf(await callOptionService('queryTDaysOffset', offset));
  const nextDay = textOf(listOf(days.contents)[0]);
  if (days.result !== 0 || !/^\d{8}$/.test(nextDay)) throw new Error('下一交易日查询失败');
  const zoltCode = code.trim().toUpperCase();
  const options = await callOptionService('getOptionList', { zoltCode, date: nextDay });
  if (recordOf(options).result !== 0) throw new Error('期权合约列表业务失败');
  return options;
}
