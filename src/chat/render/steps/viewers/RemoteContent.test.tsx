// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { testAnswer } from '../testAnswer';

const { draw, page, press, texts, until } = testAnswer();

// One `fetch` mock serves three loads in turn: a failure, its retry, and a file from another host.
it('loads a table of the conversation’s project, again where it failed, and tells foreign hosts nothing', async () => {
  const load = vi.fn(async (_url: string, _options: RequestInit) => new Response(null, { status: 500 }));
  vi.stubGlobal('fetch', load);
  // The failed load writes a warning, which would clutter the test output.
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  const question = { _questionInfo: { itemContextId: 'c1' } };
  await draw([['RemoteTable', { url: 'project/a.csv', title: 'Prices' }]], question);
  await until(() => expect(page.textContent).toBe('PricesThe file could not be loadedRetry'));
  load.mockResolvedValue(new Response('Name,Price\n"Oil, light",80'));
  await press('.remote-content-retry');
  await until(() => expect(page.textContent).toContain('Price'));
  // The first try and the retry both go to the same address, with the conversation's id in its
  // path.
  expect(load.mock.calls.map(([url]) => url)).toEqual(
    Array(2).fill('/trellin/estuary/c1/project/a.csv?redirect=false'),
  );

  load.mockResolvedValue(new Response('[{"text":"News"}]'));
  await draw([['InformationSearch', { url: 'https://other.example/s.json' }]], question);
  await until(() => expect(texts('.source-row__title')).toEqual(['News']));
  // The third call, at index 2, goes to another host and must carry no headers.
  expect(load.mock.calls[2][1].headers).toEqual({});
});
