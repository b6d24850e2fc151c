import { listOf, recordOf, textOf } from '~/app/base/records/read';
import { requestOther } from '~/app/net/requestLayer';
import { forAccount } from '~/app/net/forAccount';
import { parseReportNumber } from '~/market/data/api/reportValues';

export interface EconomicIndicatorModel {
  indexCode: string;
  /** The latest one last. */
  values: { value: number; date: string }[];
  /** "" without one. */
  indexUnit: string;
  /** How often there is a new value: 年, 季 or 月, in English Y, Q or M; anything else is more often. */
  freq: string;
}

function readModel(model: unknown): EconomicIndicatorModel {
  const { indexCode, values, indexUnit, freq } = recordOf(model);
  return {
    indexCode: textOf(indexCode),
    values: listOf(values).flatMap((entry) => {
      const { value, date } = recordOf(entry);
      const number = parseReportNumber(value);
      return number === undefined ? [] : [{ value: number, date: textOf(date) }];
    }),
    indexUnit: textOf(indexUnit),
    freq: textOf(freq),
  };
}

async function loadEconomicIndicators(ids: string, language: 'CN' | 'EN'): Promise<EconomicIndicatorModel[]> {
  const reply = await requestOther({
    url: '/api/assets/economy/indicators',
    method: 'POST',
    params: { ids: ids.split(','), lan: language },
    includeErrorBody: true,
    // It only reads.
    retryOnSessionError: true,
  });
  return listOf(recordOf(reply).data).map(readModel);
}

/** By their ids, joined by commas. */
export const economicIndicators = forAccount(loadEconomicIndicators, {
  keeps: (models) => models.length > 0,
});
