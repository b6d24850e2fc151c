// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { createOrder, getPointDetails } from './commerceApi';

it('orders a product by its code, and reads points without an envelope', async () => {
  const fetchMock = vi.fn(async (_url: string, _init: RequestInit) => Response.json({ code: 0 }));
  vi.stubGlobal('fetch', fetchMock);
  await createOrder('p');
  expect(JSON.parse(String(fetchMock.mock.calls[0][1].body))).toEqual({
    productCode: 'p',
    payChannel: 'WECHAT',
  });
  fetchMock.mockResolvedValue(Response.json({ total: 3 }));
  expect(await getPointDetails()).toMatchObject({ success: true, data: { total: 3 } });
  vi.unstubAllGlobals();
});
