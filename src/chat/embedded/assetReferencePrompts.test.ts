/*
 * Checks the prepared questions by a round trip: each builder's prompt is parsed again, and both
 * the visible text and the attached reference must match. The builders run while the table is set
 * up, so an exception in one of them fails the file before any case starts.
 */
import { expect, it } from 'vitest';
import { parseAssetReferences } from '~/chat/engine/conversation/assetReferences';
import {
  beneficiaryStockPrompt,
  hotTopicPickPrompt,
  relatedStockPrompt,
  researchSummaryPrompt,
  watchlistStockPrompt,
} from './assetReferencePrompts';

// Each row holds a case name, the built prompt, the expected text and the expected reference.
// Together they pin the edge cases: lower-case codes become upper case, a '--' figure leaves no
// line in the content, a missing code leaves the name alone, and blank topic content gives way to
// the summary.
it.each([
  [
    'a related security',
    relatedStockPrompt(
      {
        name: '贵州茅台',
        zoltCode: '600519.sh',
        changeText: '+1.2%',
        currentPrice: 1688,
        netInflowAmount: '--',
      },
      { title: '白酒' },
    ),
    '请分析 {股票：贵州茅台|600519.SH}，涨跌幅 +1.2%',
    {
      id: 'related-stock:白酒:600519.SH',
      type: 'stock-data',
      title: '贵州茅台/600519.SH',
      sourceTitle: '市场概览 / 热议话题 / 白酒',
      content: '所属话题：白酒\n股票：贵州茅台 (600519.SH)\n现价：1688\n涨跌幅：+1.2%',
    },
  ],
  [
    'a beneficiary without a code',
    beneficiaryStockPrompt(
      { zoltName: '某矿业', chainPosition: 1, chainSegment: '锂矿', targetPrice: '' },
      '储能',
    ),
    '请分析 {股票：某矿业} 在「储能」主题下的相关性和投资价值',
    {
      id: 'beneficiary:储能:某矿业',
      type: 'stock-logic',
      title: '某矿业',
      sourceTitle: '热议话题详情 / 储能',
      content: '所属话题：储能\n受益标的：某矿业\n产业链位置：上游 - 锂矿',
    },
  ],
  [
    'a report without a title',
    researchSummaryPrompt({ id: 7, summary: ' 需求回升 ', source: '研究所' }, '储能'),
    '请总结研报「无标题研报」的核心观点，并说明它与「储能」主题的关联',
    {
      id: 'research:7',
      type: 'research',
      title: '无标题研报',
      sourceTitle: '热议话题详情 / 储能',
      content: '所属话题：储能\n摘要：需求回升\n来源：研究所',
    },
  ],
  [
    'a watched security without figures',
    watchlistStockPrompt({ name: '腾讯控股', code: '0700.hk' }),
    '请基于当前实时行情分析这只自选股：{股票：腾讯控股|0700.HK}，最新价 --，涨跌幅 --，涨跌额 --，成交量 --，成交额 --',
    {
      id: 'watchlist-stock:0700.HK',
      type: 'stock-data',
      title: '腾讯控股/0700.HK',
      sourceTitle: '我的自选 / 自选标的',
      content: '标的：腾讯控股 (0700.HK)',
    },
  ],
  [
    'a topic with a summary only',
    hotTopicPickPrompt({ id: 't1', title: '算力 <新>', content: ' ', summary: '摘要' }),
    '请帮我选「算力 <新>」相关主题值得关注的A股标的',
    { id: 't1', type: 'hot-topic', title: '算力 <新>', content: '摘要' },
  ],
])('asks about %s, with its data as a reference', (_name, prompt, text, reference) => {
  // Exactly one reference is expected, and angle brackets in a title, as in '算力 <新>', have to
  // survive the round trip.
  expect(parseAssetReferences(prompt)).toEqual({ text, references: [reference] });
});
