/*
 * Keeps, by user id, the ads that a user still has to read, and serves that list, the marking as
 * read and one picture. A post to /local/ads replaces the list of whoever is signed in on the
 * phone; a read batch takes the codes it names out again. Reset drops the lists of all users.
 */
import { Reply, signedIn, type Service } from '../../service';
import { readPhone } from '../../world';

interface Ad {
  code: string;
  detail?: unknown;
}

/** A campaign that the service describes whole, with its picture and where it leads. */
const campaign: Ad = {
  code: 'AUTUMN_REPORT_SEASON',
  detail: [
    { product: 'terminal', useRemote: 0 },
    {
      product: 'orvex-APP',
      useRemote: 1,
      schemaVersion: 1,
      presentations: 'popup',
      content: {
        title: { 'zh-CN': '三季报季，一问即答', 'en-US': 'Earnings season, answered' },
        description: {
          'zh-CN': ['覆盖全部 A 股公司的业绩速读。', '直接说出公司名，立刻看到重点。'],
          'en-US': [
            'Every A-share company’s results in brief.',
            'Just name the company to see what matters.',
          ],
        },
        media: {
          type: 'image',
          'zh-CN': '/api/v0/media/p/image/campaigns/earnings season.svg',
          'en-US': '/api/v0/media/p/image/campaigns/earnings season.svg',
        },
      },
      actions: { type: 'route', path: '/scheduledTasks' },
    },
  ],
};

/**
 * The markup is the picture itself, four rising bars on a gradient, so the image route needs no
 * file on disk.
 */
const picture = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 180"><defs><linearGradient id="a" x2="1" y2="1"><stop stop-color="#7a5af8"/><stop offset="1" stop-color="#0596b3"/></linearGradient></defs><path fill="url(#a)" d="M0 0h320v180H0z"/><g fill="#fff"><path opacity=".35" d="M70 110h28v40H70zM116 92h28v58h-28z"/><path opacity=".6" d="M162 74h28v76h-28z"/><path d="M208 46h28v104h-28z"/></g></svg>`;

/** By user id: what he hasn't read yet. Nobody has any until the controls say so: popups would cover every page. */
const unread = new Map<string, Ad[]>();
const done = (data: unknown = null) => ({ code: 0, success: true, message: 'success', data });

export const service: Service = {
  routes: {
    'GET /api/market-ads/list': signedIn((_call, { userid }) => done(unread.get(userid) ?? [])),
    'POST /api/market-ads/read-batch': signedIn(({ body }, { userid }) => {
      // Object() turns a missing or null body into an object without codes, so the line ends in
      // the 400 below and not in an exception.
      const { codes } = Object(body) as { codes?: unknown };
      if (!Array.isArray(codes)) return new Reply(400, { code: 400, message: 'codes is a list.' });
      // Codes that the user doesn't have are passed over, and a repeated batch changes nothing:
      // with A and B unread, ["A"] leaves B the first time and the second.
      const left = (unread.get(userid) ?? []).filter(({ code }) => !codes.includes(code));
      unread.set(userid, left);
      return done();
    }),
    'GET /api/v0/media/p/image-proxy': ({ query }) =>
      query.get('path') === 'campaigns/earnings season.svg'
        ? new Reply(200, picture, { 'content-type': 'image/svg+xml' })
        : new Reply(404),
    // What whoever is signed in has yet to read: {"codes": ["STOP_POINT_NOTICE", "AUTUMN_REPORT_SEASON"]}.
    'POST /local/ads': ({ body }) => {
      const { codes } = Object(body) as { codes?: string[] };
      // Only the campaign's own code brings a detail with it; any other code goes into the list
      // bare. No codes at all give an empty list.
      const ads = (codes ?? []).map((code) => (code === campaign.code ? campaign : { code }));
      unread.set(readPhone().user.userid, ads);
      return new Reply(204);
    },
  },
  reset: () => unread.clear(),
};
