// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { createCustomerShare } from './createCustomerShare';

/**
 * `key-0001` has exactly the eight characters that a key needs at least; `key-001` below is one
 * short.
 */
const share = { creativeId: '7', digitalHumanId: '5', idempotencyKey: 'key-0001' };
const fetchMock = vi.fn<typeof fetch>();

/**
 * Forgets earlier requests as well, so that `calls[0]` and the check for no calls speak of the
 * current case only.
 */
function answer(data: unknown) {
  fetchMock.mockReset().mockResolvedValue(Response.json({ success: true, data }));
  vi.stubGlobal('fetch', fetchMock);
}
afterEach(() => vi.unstubAllGlobals());

const page = 'https://orvex.example/trellin/files/a';
const nothing = { creativeName: '', creativeDescription: '', creativeHtmlUrl: '', creativeHtmlFormat: '' };

// In the second case the share's own cover isn't accepted and its name is blank, so both come from
// the creative. In the third the page is refused, and the format must go with it, though the
// service said HTML.
it.each([
  ['a token alone', { shareToken: ' t ' }, { shareToken: 't', ...nothing }],
  [
    'its creative',
    {
      shareToken: 't',
      coverUrl: 'http://orvex.example/c',
      creativeName: ' ',
      creative: {
        creativeName: 'N',
        creativeDescription: 'D',
        contentFormat: 'html',
        contentUrl: page,
        coverUrl: `${page}.png`,
      },
    },
    {
      shareToken: 't',
      coverUrl: `${page}.png`,
      creativeName: 'N',
      creativeDescription: 'D',
      creativeHtmlUrl: page,
      creativeHtmlFormat: 'HTML',
    },
  ],
  [
    'a foreign page',
    { shareToken: 't', contentFormat: 'HTML', contentUrl: 'https://evil.example' },
    { shareToken: 't', ...nothing },
  ],
])('reads a share with %s', async (_name, data, expected) => {
  answer(data);
  expect(await createCustomerShare(share)).toEqual(expected);
  expect(new Headers(fetchMock.mock.calls[0][1]?.headers).get('idempotency-key')).toBe('key-0001');
});

// In turn: missing, one over the limit of 128, with a control character inside, and not a string.
it.each([[undefined], ['t'.repeat(129)], ['a\nb'], [7]])('takes no token such as %j', async (shareToken) => {
  answer({ shareToken });
  await expect(createCustomerShare(share)).rejects.toThrow();
});

// An answer stands ready, so only the check before the request can make these fail.
it.each([{ creativeId: '' }, { digitalHumanId: '' }, { idempotencyKey: 'key-001' }])(
  'sends nothing with %j',
  async (fault) => {
    answer({ shareToken: 't' });
    await expect(createCustomerShare({ ...share, ...fault })).rejects.toThrow(
      'Invalid customer share request',
    );
    expect(fetchMock).not.toHaveBeenCalled();
  },
);
