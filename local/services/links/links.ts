/*
 * Keeps the cards under which advisors appear, their pictures, and whether links are switched on.
 * A user saves a card first and can then enable links. Uploading a picture gives an address, which
 * the user sends back as the card's avatarUrl. Cards and the switch live in the cards module,
 * while uploaded pictures are held in memory here, and reset clears both.
 */
import { randomUUID } from 'node:crypto';
import { AVATARS, cardOf, hasLinks, portrait, resetCards, saveCard, setLinks } from '../../links/cards';
import { done, fieldsOf, refused } from '../../links/replies';
import { picturesIn, type UploadedPicture } from '../../picturesIn';
import { Reply, signedIn, type Call, type Service } from '../../service';
import { users } from '../../world';

const BASE = '/aggregation/upstream/api/v0/link';
const MAX_BYTES = 5 * 1024 * 1024;

/** By the key that came with each: sent twice, a picture is kept once. */
const pictures = new Map<string, UploadedPicture & { id: string }>();

/**
 * Stores an upload under its idempotency key and answers with an address made from a new id, so
 * the key does not show in the address.
 */
async function keepPicture(call: Call) {
  const key = call.headers['idempotency-key']?.toString();
  const [picture] = await picturesIn(call, 'file');
  // A picture without a type is refused, because showPicture sends the type back as the
  // content-type and asserts that it is there.
  if (!key || !picture?.type) return refused(400, '请选择一张图片');
  // Exactly 5 MB still passes.
  if (picture.bytes.length > MAX_BYTES) return refused(413, '图片不能超过5MB');
  // The first upload under a key wins: another one with that key gets the first one's address, and
  // its own bytes are dropped.
  const kept = pictures.get(key) ?? { ...picture, id: randomUUID() };
  pictures.set(key, kept);
  return done({ avatarUrl: `${AVATARS}/${kept.id}` });
}

/**
 * Serves two kinds of id under one address: that of an uploaded picture, tried first, and a
 * digital human's id, for which a portrait is drawn from the card's name.
 */
function showPicture({ params: { id } }: Call) {
  // The map is keyed by upload key and not by id, so its values have to be searched.
  const picture = [...pictures.values()].find((one) => one.id === id);
  if (picture) return new Reply(200, picture.bytes, { 'content-type': picture.type! });
  const card = users.map(cardOf).find((one) => `${one?.digitalHumanId}` === id);
  return card
    ? new Reply(200, portrait(card.displayName), { 'content-type': 'image/svg+xml' })
    : refused(404, '没有这张图片');
}

/** Whether users have links, and the cards under which clients know them. */
export const service: Service = {
  routes: {
    [`GET ${BASE}/status`]: signedIn((_call, user) => done({ linkStatus: hasLinks(user) ? 1 : 0 })),
    [`POST ${BASE}/enable`]: signedIn((_call, user) => {
      // Links need a card, since clients know the advisor by it; without one nothing is switched
      // on.
      if (!cardOf(user)) return refused(409, '请先填写名片');
      setLinks(user, true);
      return done(null);
    }),
    [`GET ${BASE}/digital-human`]: signedIn((_call, user) => done(cardOf(user) ?? null)),
    [`POST ${BASE}/digital-human`]: signedIn((call, user) => {
      // The defaults stand in for fields left out. A field sent as null keeps its null and fails
      // the text test below.
      const { displayName, organizationName = '', phone = '', avatarUrl = '' } = fieldsOf(call);
      const texts = [displayName, organizationName, phone, avatarUrl];
      if (!texts.every((text) => typeof text === 'string') || !displayName) return refused(400, '请填写姓名');
      const [name, organization, number, avatar] = texts;
      // The phone number may be empty or have 5 to 15 digits, with no spaces or plus sign. Lengths
      // count UTF-16 units here, so an emoji takes two or more.
      if (name.length > 30 || organization.length > 80 || !/^(\d{5,15})?$/.test(number))
        return refused(400, '名片内容不正确');
      return done(
        saveCard(user, {
          displayName: name,
          organizationName: organization,
          phone: number,
          avatarUrl: avatar,
        }),
      );
    }),
    [`POST ${BASE}/digital-human/avatar/upload`]: signedIn(keepPicture),
    [`GET ${BASE}/digital-human/avatar/image/:id`]: signedIn(showPicture),
  },
  reset() {
    // The pictures go together with the cards, whose avatarUrl may point at them.
    pictures.clear();
    resetCards();
  },
};
