// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { choiceText } from './BankFilterBar';
import { withKeyToggled } from './bankOptions';
import { benchmarkText, raisingDay } from './BankProductCard';
import { buildProductCommand } from './buildProductCommand';

it('writes the command as the service wants it, with all its blanks', () => {
  const command = buildProductCommand({
    pageSize: 10,
    RisklevelCode: '624004001,624004003',
    OperatePatternNew: '每日开放型',
    LatestScale: ['20000000~99999999999999'],
  });
  expect(command).toBe(
    'report name=BankFinancing  pagesize=[10] pageno=[1]  IssueObjectType=[] FirstInvestType=[] ' +
      'InstitutionalCode=[] RaiseStatus=[] Issuer=[] LatestNav=[] ProductName=[] MinHodingDays=[] ' +
      'RisklevelCode=[624004001,624004003]    AnnualReturnSTD=[]  RaisingPattern=[] ProductFullName=[] ' +
      'PeriodLimitType=[] IssuerId=[] SalesAgency=[] RegisterCode=[] ProductStatus=[在售] Return1M=[]  ' +
      'Return3M=[] Return6M=[] ReturnYTD=[] Return1Y=[] Return2Y=[] Return3Y=[] ReturnSTD=[] ' +
      'SameRatingPercent1M=[]  SameRatingPercent3M=[] SameRatingPercent6M=[] SameRatingPercentYTD=[] ' +
      'SameRatingPercent1Y=[] SameRatingPercent2Y=[] SameRatingPercent3Y=[] SameRatingPercentSTD=[] ' +
      'Maxdownside1M=[]  Maxdownside3M=[] Maxdownside6M=[] MaxdownsideYTD=[] Maxdownside1Y=[] ' +
      'Maxdownside2Y=[] Maxdownside3Y=[] MaxdownsideSTD=[] Stdevyearly1M=[]  Stdevyearly3M=[] ' +
      'Stdevyearly6M=[] StdevyearlyYTD=[] Stdevyearly1Y=[] Stdevyearly2Y=[] Stdevyearly3Y=[] ' +
      'StdevyearlySTD=[] EquityRatioAfter20250331=[] SecondInvestType=[] FixedIncomeAfterRatio20250331=[] ' +
      'BankDepositsAfterRatio20250331=[] DerivativesAfterRatio20250331=[] NoneStdBondAfterRatio20250331=[] ' +
      'OperatePatternNew=[每日开放型] IssuerType=[] CurrencyType=[] LatestScale=20000000~99999999999999 ' +
      'SetupYear=[] Structured=[] ' +
      'showcolumnname=[ZoltCode,ProductName,Return3M,Return6M,Return1Y,Return1M,RiskLevelCode,Bench,SetupDate,ExpiryDate,RaisingStartDate,RaisingEndDate,PeriodLimitType,CurrencyType,ProductDeadline,Issuer,PeriodLimitType] ' +
      'sort=[Return3M=DESC]',
  );
  expect(buildProductCommand({})).toContain('] LatestScale= SetupYear=[] Structured=[] showcolumnname=[');
});

it('keeps the order in which things were chosen', () => {
  expect(withKeyToggled(withKeyToggled(withKeyToggled(['a', 'b'], 'a'), 'c'), 'a')).toEqual(['b', 'c', 'a']);
  expect([[], ['招商银行'], ['招商银行', 'b', 'c']].map((chosen) => choiceText(chosen, '全部银行'))).toEqual([
    '全部银行',
    '招商银行',
    '招商银行等3项',
  ]);
});

it.each([
  ['3.50%-4.50%', '3.50%-4.50%'],
  ['3.50%~4.50%', '--'],
  ['中债指数', '--'],
  ['', '--'],
])('shows the benchmark "%s" as %s', (benchmark, shown) => {
  expect(benchmarkText(benchmark)).toBe(shown);
});

it('shows the day on which the sale begins', () => {
  expect(['2026-03-15T00:00:00', ''].map(raisingDay)).toEqual(['03/15', '--']);
});
