import { type Fields, numberOf, textOf } from '~/app/base/records/read';
import { getAppLanguage } from '~/i18n/appLanguage';
import { toUtcYmd } from '~/market/data/api/reportValues';
import { type ReturnPeriod, type SalesAgency } from './bankOptions';
import { bankRecords, callBankMethods } from './bankService';
import { buildProductCommand, type ProductQuery } from './buildProductCommand';

export interface BankProduct {
  code: string;
  name: string;
  issuer: string;
  /** Per cent. */
  returns: Partial<Record<ReturnPeriod, number>>;
  riskCode: string;
  benchmark: string;
  raisingStart: string;
  raisingEnd: string;
  currency: string;
  term: string;
}

/** English members are there only when they were asked for. */
const readProduct = (row: Fields): BankProduct => ({
  code: textOf(row.ZoltCode),
  name: textOf(row.ProductNameEN) || textOf(row.ProductName),
  issuer: textOf(row.Issuer),
  returns: {
    Return3M: numberOf(row.Return3M),
    Return6M: numberOf(row.Return6M),
    Return1Y: numberOf(row.Return1Y),
    Return1M: numberOf(row.Return1M),
  },
  riskCode: textOf(row.RiskLevelCode),
  benchmark: textOf(row.BenchEN) || textOf(row.Bench),
  raisingStart: textOf(row.RaisingStartDate),
  raisingEnd: textOf(row.RaisingEndDate),
  currency: textOf(row.CurrencyType),
  term: textOf(row.PeriodLimitTypeEN) || textOf(row.PeriodLimitType),
});

/** Says in the console what has failed: the screens stay silent about it. */
function report(what: string) {
  return (error: unknown): never => {
    console.error(`${what} 失败:`, error);
    throw error;
  };
}

const QUERY_REPORT = 'Common.SchedulePicker.QueryReport';

export async function queryBankProducts(query: ProductQuery): Promise<BankProduct[]> {
  const Parameters = {
    command: buildProductCommand(query),
    exportValid_ExportExcelInterFaceValidate: false,
  };
  const [value] = await callBankMethods([{ Name: QUERY_REPORT, Parameters }]).catch(report('getBankData'));
  return bankRecords(value).map(readProduct);
}

/** The banks that sell products of others, too. */
export async function loadSalesAgencies(): Promise<SalesAgency[]> {
  const Parameters = { endDate: toUtcYmd(Date.now()) };
  const [, agencies] = await callBankMethods([
    { Name: 'BankFinanceSalesCalendar.BFPopularAgencyStatisticByDistPicker', Parameters },
    { Name: 'BankProduct.BFAgencyStatisticByDistPicker.GetRecsList', Parameters },
  ]).catch(report('getSalesAgencyData'));
  return bankRecords(agencies)
    .map(({ _Code, _Name }) => ({ code: textOf(_Code), name: textOf(_Name) }))
    .filter(({ code, name }) => code && name);
}

export interface BankIssuer {
  id: string;
  name: string;
}

/** Those with the largest products. */
export async function loadBankIssuers(): Promise<BankIssuer[]> {
  const command =
    'report Name=BankSubCompany showcolumnname=[CompanydId=IssuerId,CompanyShortName=Issuer,CompanyShortNameEN=IssuerEN]  pageno=[1] pagesize=[18] sort=[LatestProductScale=desc]';
  const [value] = await callBankMethods([{ Name: QUERY_REPORT, Parameters: { command } }]).catch(
    report('getIssuingBank'),
  );
  const isEnglish = getAppLanguage() === 'en-US';
  return bankRecords(value)
    .filter(({ IssuerId, Issuer }) => textOf(IssuerId) && textOf(Issuer))
    .map(({ IssuerId, Issuer, IssuerEN }) => ({
      id: textOf(IssuerId),
      name: (isEnglish && textOf(IssuerEN)) || textOf(Issuer),
    }));
}
