// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { drawn } from '~/ui/drawn';
import { initTranslations } from '~/i18n/translate';
import { DynamicVirtualTable } from './DynamicVirtualTable';

it('says that there is nothing, or keeps the header when asked to', async () => {
  initTranslations('zh-CN');
  const columns = [{ title: '名称' }, { name: '代码' }];
  const place = await drawn(<DynamicVirtualTable columns={columns} />);
  expect(place.textContent).toBe('暂无数据');
  await drawn(<DynamicVirtualTable columns={columns} noRowsRenderer />);
  expect(place.textContent).toBe('名称代码');
});
