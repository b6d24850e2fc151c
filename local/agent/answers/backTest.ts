import { pastDays } from '../../market/history';
import { tradingDay } from '../../market/sessions';
import type { Writing } from '../AgentTask';
import type { AnswerNode } from '../AnswerNode';
import { factsOf, nameOf, ofKind, percentText, wording, type Language } from '../writing/facts';
import { close, nameEntities, table, write } from '../writing/pen';
import type { Question } from '../Question';

const HOLDINGS = 10;
/** The holdings of this many month ends are on record. */
const DATES = 4;
/** Shares held of each company. */
const UNITS = 10_000;

function largest() {
  return [...ofKind('cn')]
    .sort((a, b) => b.shares * b.previousClose - a.shares * a.previousClose)
    .slice(0, HOLDINGS);
}

function results() {
  const returns = largest().map((security) => factsOf(security).year);
  const whole = returns.reduce((sum, value) => sum + value, 0) / returns.length;
  return { whole, market: factsOf(ofKind('indexcn')[0]).year };
}

export function* backTestAnswer({ language }: Question, answer: AnswerNode): Writing {
  const say = wording(language);
  const [best] = largest()
    .map(factsOf)
    .sort((a, b) => b.year - a.year);
  const tools: [name: string, argsDisplay: string, result: string][] = [
    [
      'strategy_design',
      say('市值最大的十家，等权，每月调仓', 'The ten largest companies, equal weights, monthly'),
      say(
        '**选股**：总市值前十，等权。\n\n**调仓**：每月最后一个交易日。',
        '**Selection**: ten largest by value, equal weights.\n\n**Rebalancing**: last trading day of each month.',
      ),
    ],
    [
      'strategy_run',
      say('回测近一年', 'One year of trading'),
      say('回测完成，共 12 次调仓。', 'Finished, with 12 rebalancings.'),
    ],
    [
      'strategy_analyze',
      say('收益与归因', 'Return and attribution'),
      say(
        `贡献最大的是${best.security.name}，近一年 ${percentText(best.year)}。`,
        `${best.security.nameEn} contributed most, with ${percentText(best.year)} over the year.`,
      ),
    ],
  ];
  for (const [name, argsDisplay, description] of tools) {
    const node = answer.add('StrategyToolCall', { name, argsDisplay, status: 'running' });
    yield 35;
    node.set({ status: 'completed', result: [{ description }] });
    yield;
  }
  const { whole, market } = results();
  const text = answer.add('Markdown', { text: [], type: 'final' });
  yield* write(
    text,
    [
      say(
        `策略近一年收益 **${percentText(whole)}**，同期全市场 ${percentText(market)}，${whole > market ? '跑赢' : '跑输'} ${Math.abs(whole - market).toFixed(2)} 个百分点。`,
        `The strategy returned **${percentText(whole)}** over the year against ${percentText(market)} for the whole market: ${Math.abs(whole - market).toFixed(2)} points ${whole > market ? 'ahead' : 'behind'}.`,
      ),
      table(
        [say('持仓', 'Holding'), say('近一年', 'One year')],
        largest()
          .slice(0, 5)
          .map((security) => [nameOf(security, language), percentText(factsOf(security).year)]),
      ),
      say(
        '回测没有计入交易成本，等权组合换手不高，影响有限。',
        'Costs are left out; with equal weights and little turnover they would change little.',
      ),
    ].join('\n\n'),
  );
  nameEntities(text);
  answer.add('StrategyBackTestChart', { strategyId: 'largest-ten' });
  answer.add('StrategyBackTestPdf', {
    buttonList: [
      'strategyInstruction',
      'backtestResultAnalysis',
      'getDetail',
      'portfolioHoldings',
      'performanceAttribution',
    ],
    collapsed: false,
  });
  answer.add('StrategyBackTestOpt', {
    title: say('接下来可以', 'From here'),
    options: [
      {
        label: say('改成每周调仓', 'Rebalance weekly'),
        question: say('把这个策略改成每周调仓再回测', 'Back-test it again with weekly rebalancing'),
        strategyId: 'largest-ten',
      },
      {
        label: say('只留金融股', 'Keep financials only'),
        question: say('只保留金融股，重新回测', 'Back-test it again with financials only'),
        strategyId: 'largest-ten',
      },
    ],
  });
  close(answer, []);
}

/** The state of a report that its sections are drawn from. */
export function backTestState(language: Language) {
  const say = wording(language);
  const holdings = largest();
  const rules = [
    [say('规则', 'Rule'), say('取值', 'Value')],
    [say('选股范围', 'Universe'), say('全部 A 股', 'all mainland companies')],
    [say('持仓数量', 'Holdings'), String(HOLDINGS)],
    [say('权重', 'Weights'), say('月初等权', 'equal at the start of a month')],
  ];
  return {
    metricProject: [
      `## ${say('策略说明书', 'Strategy manual')}`,
      say(
        '**目标**：以最少的换手持有市场里最大的公司。',
        '**Goal**: to hold the largest companies with as little trading as possible.',
      ),
      table(rules[0], rules.slice(1)),
    ].join('\n\n'),
    portfolioHoldingsData: Array.from({ length: DATES }, (_, month) => {
      const back = 20 * month + 1;
      const values = holdings.map((security) => pastDays(security).at(-back)!.close / security.previousClose);
      const whole = values.reduce((sum, value) => sum + value, 0);
      return holdings.map((security, index) => ({
        date: new Date(tradingDay(back)).toISOString().slice(0, 10),
        code: security.code,
        name: nameOf(security, language),
        value: values[index] / whole,
      }));
    }).flat(),
    performanceAttributionList: holdings.map(factsOf).map(({ security, close, year }) => ({
      detAssetName: nameOf(security, language),
      detAssetCode: security.code,
      detEAmount: UNITS * close,
      detDurIncome: UNITS * close * (1 - 1 / (1 + year / 100)),
      detDurYield: year,
    })),
  };
}
