import { getAppLanguage } from '~/i18n/appLanguage';
import type { ReturnPeriod } from './bankOptions';

/** Lists are joined by commas. */
export interface ProductQuery {
  pageSize?: number;
  pageNo?: number;
  /** The highest return comes first. */
  sortKey?: ReturnPeriod;
  RisklevelCode?: string;
  PeriodLimitType?: string;
  IssuerId?: string;
  /** Names of banks. */
  SalesAgency?: string;
  ProductStatus?: string;
  OperatePatternNew?: string;
  CurrencyType?: string;
  /** "from~to". */
  LatestScale?: string[];
}

const COLUMNS = {
  'zh-CN':
    'ZoltCode,ProductName,Return3M,Return6M,Return1Y,Return1M,RiskLevelCode,Bench,SetupDate,ExpiryDate,RaisingStartDate,RaisingEndDate,PeriodLimitType,CurrencyType,ProductDeadline,Issuer,PeriodLimitType',
  'en-US':
    'ZoltCode,ProductNameEN,Return3M,Return6M,Return1Y,Return1M,RiskLevelCode,BenchEN,SetupDate,ExpiryDate,RaisingStartDate,RaisingEndDate,PeriodLimitTypeEN,CurrencyType,ProductDeadlineEN,Issuer,PeriodLimitType',
};

/** The report on products that banks sell. The service wants every parameter, and its blanks as they are. */
export const buildProductCommand = ({
  pageSize = 20,
  pageNo = 1,
  sortKey = 'Return3M',
  RisklevelCode = '',
  PeriodLimitType = '',
  IssuerId = '',
  SalesAgency = '',
  ProductStatus = '在售',
  OperatePatternNew = '',
  CurrencyType = '',
  LatestScale = [],
}: ProductQuery): string =>
  `report name=BankFinancing  pagesize=[${pageSize}] pageno=[${pageNo}]  IssueObjectType=[] FirstInvestType=[] ` +
  'InstitutionalCode=[] RaiseStatus=[] Issuer=[] LatestNav=[] ProductName=[] MinHodingDays=[] ' +
  `RisklevelCode=[${RisklevelCode}]    AnnualReturnSTD=[]  RaisingPattern=[] ProductFullName=[] ` +
  `PeriodLimitType=[${PeriodLimitType}] IssuerId=[${IssuerId}] SalesAgency=[${SalesAgency}] ` +
  `RegisterCode=[] ProductStatus=[${ProductStatus}] Return1M=[]  Return3M=[] Return6M=[] ReturnYTD=[] ` +
  'Return1Y=[] Return2Y=[] Return3Y=[] ReturnSTD=[] SameRatingPercent1M=[]  SameRatingPercent3M=[] ' +
  'SameRatingPercent6M=[] SameRatingPercentYTD=[] SameRatingPercent1Y=[] SameRatingPercent2Y=[] ' +
  'SameRatingPercent3Y=[] SameRatingPercentSTD=[] Maxdownside1M=[]  Maxdownside3M=[] Maxdownside6M=[] ' +
  'MaxdownsideYTD=[] Maxdownside1Y=[] Maxdownside2Y=[] Maxdownside3Y=[] MaxdownsideSTD=[] Stdevyearly1M=[]  ' +
  'Stdevyearly3M=[] Stdevyearly6M=[] StdevyearlyYTD=[] Stdevyearly1Y=[] Stdevyearly2Y=[] Stdevyearly3Y=[] ' +
  'StdevyearlySTD=[] EquityRatioAfter20250331=[] SecondInvestType=[] FixedIncomeAfterRatio20250331=[] ' +
  'BankDepositsAfterRatio20250331=[] DerivativesAfterRatio20250331=[] NoneStdBondAfterRatio20250331=[] ' +
  `OperatePatternNew=[${OperatePatternNew}] IssuerType=[] CurrencyType=[${CurrencyType}] ` +
  `LatestScale=${LatestScale.join(',')} SetupYear=[] Structured=[] ` +
  `showcolumnname=[${COLUMNS[getAppLanguage()]}] sort=[${sortKey}=DESC]`;
