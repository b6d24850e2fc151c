// @vitest-environment jsdom
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, it, vi } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { DynamicVirtualTable } from './DynamicVirtualTable';

vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);

it('says that there is nothing, or keeps the header when asked to', async () => {
  initTranslations('zh-CN');
  const place = document.createElement('div');
  const root = createRoot(place);
  const columns = [{ title: '名称' }, { name: '代码' }];
  await act(async () => root.render(<DynamicVirtualTable columns={columns} />));
  expect(place.textContent).toBe('暂无数据');
  await act(async () => root.render(<DynamicVirtualTable columns={columns} noRowsRenderer />));
  expect(place.textContent).toBe('名称代码');
});
