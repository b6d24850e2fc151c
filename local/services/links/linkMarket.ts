/*
 * Lets advisors browse creatives, share them with clients and see how a share is doing. A creative
 * and the sender's card make a share, whose token opens a preview without a session; each opening
 * is counted on the share and comes back in its statistics. The pages and pictures themselves are
 * sent as stored files. Shares are the state that changes here, kept in the shares module and
 * cleared by resetShares.
 */
import { cardOf } from '../../links/cards';
import { creativePage, creativePicture } from '../../links/creativePage';
import { categories, creatives, describeCreative, findCreative } from '../../links/creatives';
import { activated, done, fieldsOf, pageIn, refused } from '../../links/replies';
import {
  describeShare,
  findShare,
  resetShares,
  shareCreative,
  shareOfToken,
  sharesOf,
} from '../../links/shares';
import { Reply, signedIn, type Call, type Service } from '../../service';
import { storedFile } from '../../storedFile';
import type { User } from '../../world';

const BASE = '/aggregation/upstream/api/v0/link/creative-market';

const noShare = refused(404, 'There is no such share.');

function listCreatives(call: Call, user: User) {
  const { query } = call;
  const [category, id] = [query.get('creativeCategoryId'), query.get('creativeId')];
  const keyword = query.get('keyword')?.toLowerCase() ?? '';
  // Shares and creatives are described with the same fields that the filter reads, so one filter
  // serves both lists.
  const rows =
    query.get('onlyMyShare') === 'true' ? sharesOf(user).map(describeShare) : creatives.map(describeCreative);
  // Lets the keyword match a category's name too, though rows carry just the ids.
  const names = new Map(categories.map((one) => [one.id, one.name]));
  // A row must pass all three tests. A filter that was not sent passes everything: a missing
  // keyword is empty text, which any text includes.
  const found = rows.filter(
    ({ creativeId, creativeName, creativeDescription, creativeCategoryIds }) =>
      (!id || `${creativeId}` === id) &&
      (!category || creativeCategoryIds.some((one) => `${one}` === category)) &&
      [creativeName, creativeDescription, ...creativeCategoryIds.map((one) => names.get(one) ?? '')].some(
        (text) => text.toLowerCase().includes(keyword),
      ),
  );
  const page = pageIn(call, found);
  return page ? done(page) : refused(400, 'Which page?');
}

/**
 * Makes a share in the user's own name. The checks run before shareCreative, so a refused request
 * creates nothing.
 */
function share(call: Call, user: User) {
  const { creativeId, digitalHumanId, active } = fieldsOf(call);
  const creative = findCreative(creativeId);
  const key = call.headers['idempotency-key']?.toString() ?? '';
  // active must be true itself, not merely truthy. The key needs 8 to 128 letters, digits,
  // underscores or hyphens: 'key-0001' has just enough.
  if (!creative || active !== true || !/^[\w-]{8,128}$/.test(key)) return refused(400, '分享内容不完整');
  if (`${cardOf(user)?.digitalHumanId}` !== `${digitalHumanId}`) return refused(403, '请使用自己的名片');
  // The key goes along so that a request sent again yields the share it made the first time, not a
  // second one.
  const { id, token } = shareCreative(user, creative, key);
  const { creativeName, creativeDescription } = describeCreative(creative);
  return done({
    creativeShareId: id,
    shareToken: token,
    creativeName,
    creativeDescription,
    creative: describeCreative(creative),
  });
}

/** For everybody who has the link. */
function preview({ params }: Call) {
  const found = shareOfToken(params.token);
  if (!found) return noShare;
  // Changes the stored share, so each preview adds one to the views and the readers in its
  // statistics.
  found.openings += 1;
  // Just these two fields of the card go out, since the caller need not be signed in. The
  // assertion rests on share, which compares the sender's card first.
  const { displayName, avatarUrl } = cardOf(found)!;
  return done({ creative: describeCreative(found.creative), digitalHuman: { displayName, avatarUrl } });
}

/** Pages that advisors send to clients. */
export const service: Service = {
  routes: {
    [`GET ${BASE}/categories`]: activated(() =>
      done(
        categories.map(({ id, name }, sortNo) => ({
          creativeCategoryId: id,
          categoryName: name,
          status: 'ACTIVE',
          sortNo,
        })),
      ),
    ),
    [`GET ${BASE}/creatives`]: activated(listCreatives),
    [`POST ${BASE}/shares`]: activated(share),
    [`GET ${BASE}/shares/:id`]: signedIn(({ params }) => {
      const found = findShare(params.id);
      return found ? done(describeShare(found)) : noShare;
    }),
    [`GET ${BASE}/shares/:id/statistics`]: signedIn(({ params }, user) => {
      // Looks among the user's own shares, so another advisor's share gives 404 here although the
      // route above would show it.
      const found = sharesOf(user).find(({ id }) => `${id}` === params.id);
      if (!found) return noShare;
      const { readers, openings } = found;
      // With 17 readers and 2 openings: 31 * 17 + 2 = 529 views by 19 people, 4 forwards, 8
      // readers through them and 2 who asked.
      return done({
        browseCount: 31 * readers + openings,
        browseUserCount: readers + openings,
        forwardCount: Math.floor(readers / 4),
        forwardReaderCount: Math.floor(readers / 2),
        consultUserCount: Math.floor(readers / 8),
        averageReadMinutes: readers ? 2.04 : 0,
      });
    }),
    [`GET ${BASE}/shares/p/scene/:token/preview`]: preview,
    'GET /trellin/files/creatives/:name': ({ params }) => {
      // '903.html' is looked up as '903'; a name without the ending works as well.
      const creative = findCreative(params.name.replace(/\.html$/, ''));
      const page = creative && creativePage(creative);
      return page ? storedFile({ type: 'text/html; charset=utf-8', body: page }) : new Reply(404);
    },
    'GET /trellin/files/creatives/pictures/:name': ({ params }) => {
      // parseInt stops at the first character that is no digit, so an ending after the number does
      // no harm.
      const picture = creativePicture(Number.parseInt(params.name, 10));
      return picture ? storedFile({ type: 'image/svg+xml', body: picture }) : new Reply(404);
    },
  },
  reset: resetShares,
};
