// @vitest-environment jsdom
import { act, type ComponentProps } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { drawn } from '~/ui/drawn';
import { MeetingTopNavigation } from './MeetingTopNavigation';

const onSearch = vi.fn();
const nothing = () => {};
beforeEach(() => {
  initTranslations('zh-CN');
  onSearch.mockClear();
});

const draw = (props: Partial<ComponentProps<typeof MeetingTopNavigation>>) =>
  drawn(
    <MeetingTopNavigation
      activeTab="mine"
      types={[]}
      activeType=""
      onTabChange={nothing}
      onTypeChange={nothing}
      onNewAi={nothing}
      onUpload={nothing}
      onSearch={onSearch}
      {...props}
    />,
  );
const tap = (page: HTMLElement, name: string) =>
  act(async () => page.querySelector<HTMLElement>(`[aria-label="${name}"]`)!.click());
const form = (page: HTMLElement) => page.querySelector('[role=search]');

it('searches in the list where there is no page for it', async () => {
  const page = await draw({});
  await tap(page, '搜索');
  expect(document.activeElement).toBe(page.querySelector('input'));
  await draw({ keyword: '电池' });
  expect(page.querySelector('input')!.value).toBe('电池');
  await tap(page, '清空搜索');
  await draw({ keyword: '' });
  expect(form(page)).not.toBeNull();
  await draw({ activeTab: 'all' });
  expect(form(page)).toBeNull();
  await draw({ activeTab: 'all', keyword: '电池' });
  await tap(page, '取消搜索');
  expect([form(page), onSearch.mock.calls]).toEqual([null, [[''], ['']]]);
});
