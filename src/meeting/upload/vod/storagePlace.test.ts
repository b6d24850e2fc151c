import { expect, it } from 'vitest';
import { forwardingRoute } from './storagePlace';

const place = (StorageRegionV5: string) => ({
  data: { storageRegionV5: 'north', StorageRegionV5 },
  receivedAt: 0,
});

it('forwards parts by turns through accelerated regions', () => {
  const route = forwardingRoute(place('vod-quic'))!;
  const send = (query: string) => {
    const address = new URL(`https://b.cos.north.example/a?${query}`);
    return [route(address), address.host];
  };
  const forwarded = { 'Vod-Forward-Cos': 'b.cos.north.example' };
  expect([send('uploads='), send('partNumber=1'), send('partNumber=2')]).toEqual([
    [{}, 'b.cos.north.example'],
    [forwarded, 'b.cos.vod-quic.example'],
    [forwarded, 'b.cos.vod-upload-accelerate2.example'],
  ]);
  expect(forwardingRoute(place('north'))).toBeUndefined();
});
