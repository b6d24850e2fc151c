// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { navigateToGrowthTarget, resolveGrowthTaskLink } from './growthTaskLink';

const page = window.location.href.split('#')[0];

it.each([
  [' invite ', '/news', '/personalCenter/invitation-code'],
  ['skill.created', '', '/skillSquare?create=1'],
  ['skill.created', '/skills?from=1', '/skillSquare?from=1'],
  ['skill.created', '/news', null],
  ['unheard.of', null, null],
  ['', '/experts/a%2Fb/', '/experts?focus=a%2Fb'],
  ['', '/experts/abc/more', '/experts/abc/more'],
  ['', '/experts/%E0%A4%A', null],
  ['', '/assets?tab=holdings#top', '/assets?tab=holdings'],
  ['', '/assets?tab=news', null],
  ['', '/skillSquareX', null],
  ['', '//skillSquare', null],
  ['', `${page}#/tasks?create=1`, '/scheduledTasks?create=1'],
  ['', 'https://a.example/#/skillSquare', null],
])('leads a task of type "%s" with link %s to %s', (type, action, path) => {
  expect(resolveGrowthTaskLink(type, action).path).toBe(path);
});

it('chooses the tab of the market home before it goes there', () => {
  const navigate = vi.fn();
  const selectAssetsTab = vi.fn();
  navigateToGrowthTarget('/assets?tab=watchlist', { navigate, selectAssetsTab });
  expect(selectAssetsTab).toHaveBeenCalledWith('watchlist');
  expect(navigate).toHaveBeenCalledWith('/assets');
});
