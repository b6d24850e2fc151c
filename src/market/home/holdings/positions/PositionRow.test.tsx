// @vitest-environment jsdom
import type { ComponentProps } from 'react';
import { expect, it } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { drawn } from '~/ui/drawn';
import { PositionRow } from './PositionRow';

initTranslations('zh-CN');

type Item = ComponentProps<typeof PositionRow>['item'];

const money = {
  code: 'CNY',
  name: '人民币',
  cost: '--',
  quantity: '--',
  marketValue: '10万',
  weight: '100%',
  percent: '--',
};

it.each([
  ['money that is only valued', { ...money, isCash: true }, '持仓量 10万'],
  [
    'money that is counted',
    { ...money, isCash: true, quantity: '12万', quantityValue: 120_000 },
    '持仓量 12万',
  ],
  ['a share of unknown number', { ...money, isCash: false }, '持仓量 --'],
])('says how much there is of %s', async (_name, item, words) => {
  const page = await drawn(<PositionRow item={item as unknown as Item} />);
  expect(page.textContent).toContain(words);
});
