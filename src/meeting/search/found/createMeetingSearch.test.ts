// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { invalidateMeetingLists } from '../../data/cache/meetingCacheInvalidation';
import { meetingService } from '../../data/meetingService.fixture';
import { createMeetingSearch } from './createMeetingSearch';

let service: ReturnType<typeof meetingService>;
/**
 * Counts on through all tests, so each begins as another user and finds none of the searches kept
 * by the one before.
 */
let users = 0;
let hasFailed = false;
/**
 * Added to every title, which tells rows that were asked for again from those that were kept.
 */
let edition = '';
const pagesAsked = () =>
  service.asked('search').flatMap(({ body }) => (body.keyword ? `${body.keyword}${body.pageNum}` : []));

beforeEach(() => {
  service = meetingService();
  service.phone.userid = `finder ${(users += 1)}`;
  service.phone.session = `session of finder ${users}`;
  [hasFailed, edition] = [false, ''];
  // Three pages of one row each, with the page number as the id. No page repeats a row of another,
  // and more can be loaded until the third.
  service.answers.search = ({ keyword = '', pageNum }) => {
    if (hasFailed) return { code: 1, msg: 'busy' };
    const title = `${keyword}${pageNum}${edition}`;
    return { code: 0, data: { list: [{ liveId: pageNum, title, currentState: 3 }], totalPage: 3, pageNum } };
  };
});
afterEach(() => service.close());

function begin(keyword: string) {
  const search = createMeetingSearch('zh-CN');
  search.search(keyword);
  // Gives the titles and then the status, as in "b1 b2 loading"; without rows only the status is
  // left.
  const publicOnes = () => {
    const { rows, status } = search.read().groups.all;
    return `${rows.map(({ title }) => title).join(' ')} ${status}`.trim();
  };
  return { search, publicOnes, shows: (text: string) => vi.waitFor(() => expect(publicOnes()).toBe(text)) };
}

it('shows nothing of words that are no longer wanted', async () => {
  let answer: (() => void) | undefined;
  const { search: usual } = service.answers;
  service.answers.search = async (body, request) => {
    if (body.keyword === 'old') await new Promise<void>((resolve) => (answer = resolve));
    return usual(body, request);
  };
  const { search, publicOnes, shows } = begin('old');
  // The first request must have reached the service before the words change, or there would be no
  // late answer to drop.
  await vi.waitFor(() => expect(answer).toBeDefined());
  search.search('new');
  await shows('new1 ready');
  answer!();
  await Promise.resolve();
  expect(publicOnes()).toBe('new1 ready');
});

// Nothing is out of date here, so revalidate only retries the failed group, from the page that is
// missing: a2 is asked for twice, a1 once.
it('asks again for the page that has failed', async () => {
  const { search, shows } = begin('a');
  await shows('a1 ready');
  hasFailed = true;
  search.loadMore('all');
  await shows('a1 failed');
  hasFailed = false;
  search.revalidate();
  await shows('a1 a2 ready');
  expect(pagesAsked()).toEqual(['a1', 'a2', 'a2']);
});

// The second search starts from the two kept pages. A failure puts them back, and the group still
// counts as outdated, so the next attempt loads pages 1 and 2 in one go and swaps them in
// together.
it('shows what was found before until all its pages are there again, also when they can’t be had', async () => {
  const first = begin('b');
  await first.shows('b1 ready');
  first.search.loadMore('all');
  await first.shows('b1 b2 ready');

  hasFailed = true;
  const second = begin('b');
  expect(second.publicOnes()).toBe('b1 b2 loading');
  await second.shows('b1 b2 failed');
  [hasFailed, edition] = [false, '!'];
  second.search.loadMore('all');
  await second.shows('b1! b2! ready');
  expect(begin('other').publicOnes()).toBe('loading');
});

// The first revalidate asks for nothing, although the service would answer differently by now.
// Only the invalidation makes the search begin again from page 1.
it('asks again behind what is shown after the user’s lists have changed', async () => {
  const { search, shows } = begin('c');
  await shows('c1 ready');
  edition = '!';
  search.revalidate();
  await shows('c1 ready');
  invalidateMeetingLists(['mine']);
  search.revalidate();
  await shows('c1! ready');
});

// The words are the same, but the kept searches belong to another identity, so the group starts
// without rows.
it('keeps nothing for the next user', async () => {
  await begin('d').shows('d1 ready');
  service.phone.userid = 'somebody else';
  expect(begin('d').publicOnes()).toBe('loading');
});
