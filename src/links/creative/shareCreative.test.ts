// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import type { Creative } from '../creativeApi';
import { shareCreative } from './shareCreative';

/**
 * The cast leaves out the fields that sharing doesn't read.
 */
const creative = { id: '7', name: 'Bonds', description: 'In brief' } as Creative;
const coverUrl = 'https://pictures.test/7.jpg';
const page = { contentUrl: '/trellin/files/7.html', contentFormat: 'HTML' };

// As in browsers that can't draw.
HTMLCanvasElement.prototype.getContext = () => null;

// `zlobject` is assigned to the window directly, so unstubbing the globals doesn't remove it.
afterEach(() => {
  vi.unstubAllGlobals();
  delete window.zlobject;
});

// The first share brings its cover, so none is made. The second has neither cover nor page, and
// without a canvas the fallback fails as well: the card must still be sent, just without a
// picture.
it.each([
  [
    'with the service’s own cover and name',
    { coverUrl, ...page, creativeName: 'Q4' },
    { title: 'Q4', coverUrl },
  ],
  ['without a cover where none can be made', {}, { title: 'Bonds' }],
])('sends a card %s', async (_name, share, card) => {
  const asked: string[] = [];
  vi.stubGlobal('fetch', async (url: string) => {
    asked.push(url);
    return new Response(JSON.stringify({ code: 0, data: { shareToken: 'a/b', ...share } }));
  });
  const sharePreparedCustomerContent = vi.fn((_card: string) => true);
  window.zlobject = { sharePreparedCustomerContent };
  const send = () => shareCreative({ creative, digitalHumanId: '5', target: 'friend', isWanted: () => true });
  await send();
  // The slash in the token "a/b" has to arrive as %2F. Fields left undefined vanish in the JSON.
  expect(JSON.parse(sharePreparedCustomerContent.mock.calls[0][0])).toEqual({
    path: '/pages/route/index?shareToken=a%2Fb',
    ...card,
  });
  expect(asked).toHaveLength(1);

  // A phone that refuses the card must surface as an error, not pass for a share.
  sharePreparedCustomerContent.mockReturnValue(false);
  await expect(send()).rejects.toThrow('The phone has not taken the share');
});
