// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { PRODUCT_ORIGIN } from '~/app/base/settings';
import { embedPrivateFiles } from './embedPrivateFiles';

it('hands a document its files, but neither the secret nor what it only links to', async () => {
  const load = vi.fn<typeof fetch>(async () => new Response('a'));
  vi.stubGlobal('fetch', load);
  const address = (name: string) => `${PRODUCT_ORIGIN}/${name}?trellin-file-secret=s3`;
  const page = new DOMParser().parseFromString(
    `<link rel="stylesheet" href="${address('a.css')}"><script src="${address('a.js')}"></script>
     <img src="${address('a.png')}"><img src="${address('clients.csv')}"><a href="${address('b.png')}">b</a>`,
    'text/html',
  );
  await embedPrivateFiles(page, new AbortController().signal);
  const found = [...page.querySelectorAll('[src], [href]')].map(
    (element) => element.getAttribute('src') ?? element.getAttribute('href'),
  );
  expect(found).toEqual([
    'data:text/css;base64,YQ==',
    'data:text/javascript;base64,YQ==',
    'data:image/png;base64,YQ==',
    `${PRODUCT_ORIGIN}/clients.csv`,
    `${PRODUCT_ORIGIN}/b.png`,
  ]);
  expect(load).toHaveBeenCalledTimes(3);
  expect(load.mock.calls[0][1]).toMatchObject({ credentials: 'omit' });
});
