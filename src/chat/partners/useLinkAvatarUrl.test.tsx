// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { useLinkAvatarUrl } from './useLinkAvatarUrl';

const Picture = ({ address }: { address?: string }) => useLinkAvatarUrl(address);

const IMAGE = '/api/v0/link/digital-human/avatar/image/';

it.each([
  [`${IMAGE}7.png?v=1`, `/aggregation/upstream${IMAGE}7.png?v=1`],
  [`/aggregation/upstream${IMAGE}7.png`, `/aggregation/upstream${IMAGE}7.png`],
  [`${window.location.origin}${IMAGE}8.png`, `/aggregation/upstream${IMAGE}8.png`],
  [`https://pictures.test${IMAGE}7.png`, undefined],
  [`//pictures.test${IMAGE}7.png`, undefined],
  [`${IMAGE}../../../secret`, undefined],
  [`${IMAGE}..%2Fsecret`, undefined],
  ['/portraits/7.png', undefined],
  [undefined, undefined],
])('of "%s" asks for %s', async (address, asked) => {
  const fetchMock = vi.fn(async () => new Response('picture', { headers: { 'content-type': 'image/png' } }));
  vi.stubGlobal('fetch', fetchMock);
  URL.createObjectURL = () => 'blob:picture';
  const page = await drawn(<Picture address={address} />);
  await expect.poll(() => page.textContent).toBe(asked ? 'blob:picture' : (address ?? ''));
  expect(fetchMock.mock.calls.map(([url]: unknown[]) => url)).toEqual(asked ? [asked] : []);
});
