/*
 * Serves the connectors and media channels as one user sees them, and also the pages on which that
 * user agrees to a connection. An authorize route makes a consent and hands out the address of its
 * page; the post from that page records the answer. If the consent has a return address, the
 * browser goes back there with a state and a code or an error, and the callback route redeems the
 * code. The state lies in the imported modules, and reset clears both of them.
 */
import { channels, homeOf, resetChannels, subscribed, wished } from '../../connectors/channels';
import {
  answerConsent,
  askForConsent,
  connect,
  connectionOf,
  disconnect,
  findConnector,
  findConsent,
  redeemCode,
  resetConnectors,
  type Consent,
} from '../../connectors/ConnectorBook';
import { connectorTable, type ConnectorEntry } from '../../connectors/connectorTable';
import { consentPage, donePage } from '../../connectors/consentPage';
import { otherOrigin } from '../../otherOrigin';
import { Reply, signedIn, type Call, type Service } from '../../service';
import type { User } from '../../world';

const done = (data: unknown = {}) => ({ code: 200, success: true, message: 'success', data });
/**
 * The code stands in the body only; where a real status is wanted, the routes return a Reply.
 */
const refuse = (message: string, code = 400) => ({ code, success: false, message });

/**
 * Without a Chinese text there is no pair at all, even if there is an English one. The list of
 * prompts counts on this to come out empty.
 */
const bothWays = (zh?: string, en?: string) => (zh ? { 'zh-CN': zh, 'en-US': en } : undefined);

/**
 * Joins the table's entry with the user's connection. A connection that is switched off still
 * counts as connected, with enabled false; without a connection both are false.
 */
const describe = (entry: ConnectorEntry, call: Call, userId: string) => {
  const connection = connectionOf(userId, entry.code);
  return {
    connectorCode: entry.code,
    display: {
      identity: {
        displayName: bothWays(entry.nameCn, entry.nameEn),
        description: bothWays(entry.descriptionCn, entry.descriptionEn),
        iconUrl: `${otherOrigin(call)}/connect/icons/${entry.code}`,
      },
      authForm: { fields: entry.fields ?? null, intro: bothWays(entry.introCn, entry.introEn) },
    },
    auth: entry.auth,
    user: { connected: !!connection, enabled: connection?.enabled ?? false },
    prompts: [bothWays(entry.promptCn, entry.promptEn)].filter(Boolean),
  };
};

/**
 * A missing body reads as an object without fields, so callers can ask for a field and get
 * undefined.
 */
const bodyOf = ({ body }: Call) => Object(body) as Record<string, unknown>;

/** For requests about one connector. */
const about = (handler: (entry: ConnectorEntry, user: User, call: Call) => unknown) =>
  signedIn((call, user) => {
    // The code comes from the path, so a route that uses this wrapper has to have a :code in it.
    const entry = findConnector(call.params.code);
    return entry ? handler(entry, user, call) : refuse('There is no such connector.', 404);
  });

const switchTo = (enabled: boolean) =>
  about(({ code }, { userid }) => {
    // The credential route makes connections with the same connect call, so without this check,
    // switching on would connect somebody who has given no credentials.
    if (!connectionOf(userid, code)) return refuse('Connect it first.');
    connect(userid, code, enabled);
    return done();
  });

const pageOf = (call: Call, consent: Consent) => `${otherOrigin(call)}/connect/consent/${consent.id}`;

/**
 * A missing or malformed address gives undefined where new URL would throw.
 */
const parsed = (address = '') => (URL.canParse(address) ? new URL(address) : undefined);

/** The browser that comes back is the one that has left, so it goes on showing the same phone. */
function returnAddress(call: Call): string | undefined {
  const { headers } = call;
  const asked = parsed(String(bodyOf(call).frontendRedirectUrl));
  // The address has to be on the host that the request came to, port included. A missing one
  // becomes the text "undefined", which doesn't parse, and is turned down here as well.
  if (asked?.host !== headers.host) return undefined;
  // The referer is the page that asks. If its query is ?host=a&lang=en, an address /back becomes
  // /back?host=a&lang=en; without a referer it stays as it was.
  const phone = parsed(headers.referer)?.searchParams;
  for (const name of ['host', 'lang']) {
    const value = phone?.get(name);
    if (value) asked?.searchParams.set(name, value);
  }
  return asked?.href;
}

/**
 * Answers a consent once and then either shows a closing page or sends the browser back to where
 * it came from.
 */
function answerPage({ params, body }: Call) {
  const consent = findConsent(params.id);
  // The comparison is with undefined because false is an answer too: a refusal can't be turned
  // into a yes by posting again.
  if (!consent || consent.answer !== undefined) return new Reply(404, 'This page has expired.');
  // The body is form text. Anything but "yes", a missing answer included, counts as a refusal.
  const isYes = new URLSearchParams(String(body)).get('answer') === 'yes';
  const code = answerConsent(consent, isYes);
  // Consents asked for without a return address end on this page.
  if (!consent.returnTo) return donePage(isYes ? '已完成，请返回 Orvex。' : '已拒绝。');
  const address = new URL(consent.returnTo);
  // The consent's id goes along as the state, and the callback route hands it to redeemCode
  // together with the code. set() leaves the rest of the address's query alone.
  address.searchParams.set('state', consent.id);
  if (isYes) address.searchParams.set('code', code);
  else address.searchParams.set('error', 'access_denied');
  // A 303 makes the browser fetch the address with GET, although it has just posted a form.
  return new Reply(303, undefined, { location: address.href });
}

function icon({ params }: Call) {
  const position = connectorTable.findIndex(({ code }) => code === params.code);
  // An unknown code has position -1, where the table holds nothing, so the sign is undefined and
  // the answer a 404.
  const sign = connectorTable[position]?.nameCn[0];
  if (!sign) return new Reply(404);
  // Each place in the table moves the hue on by 55 degrees, so neighbours differ: place 0 has 190,
  // place 2 has 300.
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40"><rect width="40" height="40" fill="hsl(${position * 55 + 190} 55% 42%)"/><text x="20" y="27" font-size="19" fill="#fff" text-anchor="middle" font-family="sans-serif">${sign}</text></svg>`;
  return new Reply(200, picture, { 'content-type': 'image/svg+xml' });
}

const PLATFORM = '/api/platform';
const MEDIA = '/api/connectors/media';
const isKnownChannel = (id: unknown) => channels.some(({ channelId }) => channelId === id);

export const service: Service = {
  routes: {
    [`GET ${PLATFORM}/connectors`]: signedIn((call, { userid }) => {
      // Without a keyword this is empty, which every text includes, so the whole table is found.
      const words = (call.query.get('keyword') ?? '').toLowerCase();
      // The line breaks between the texts keep a keyword from matching across the end of one and
      // the start of the next.
      const found = connectorTable.filter(({ nameCn, nameEn, descriptionCn, descriptionEn }) =>
        [nameCn, nameEn, descriptionCn, descriptionEn].join('\n').toLowerCase().includes(words),
      );
      return done(found.map((entry) => describe(entry, call, userid)));
    }),
    [`POST ${PLATFORM}/connectors/:code/credential`]: about((entry, { userid }, call) => {
      const values = Object(bodyOf(call).fields) as Record<string, string>;
      // Each field of the entry needs more than blanks. For an entry without fields this is
      // undefined, so such a connector can't be connected here.
      const isWhole = entry.fields?.every(({ key }) => values[key]?.trim());
      // If the entry names a value that it accepts, one of the fields has to hold exactly that, no
      // matter which; otherwise whatever is filled in will do.
      if (!isWhole || (entry.accepts && !Object.values(values).includes(entry.accepts)))
        return refuse('The service refuses these credentials.');
      connect(userid, entry.code);
      return done();
    }),
    [`POST ${PLATFORM}/connectors/:code/enable`]: switchTo(true),
    [`POST ${PLATFORM}/connectors/:code/disable`]: switchTo(false),
    [`POST ${PLATFORM}/connectors/:code/revoke`]: about(({ code }, { userid }) =>
      disconnect(userid, code) ? done() : refuse('It isn’t connected.'),
    ),
    [`POST ${PLATFORM}/connectors/oauth/authorize-url`]: signedIn((call, { userid }) => {
      const entry = findConnector(String(bodyOf(call).connectorCode));
      const returnTo = returnAddress(call);
      // Three things have to hold: the connector is known, it connects by OAUTH2, and the return
      // address has passed the check of its host.
      if (entry?.auth.type !== 'OAUTH2' || !returnTo) return refuse('Nobody can agree to this.');
      const consent = askForConsent({ userId: userid, entry, asksFor: 'access', returnTo });
      return done({ authorizeUrl: pageOf(call, consent) });
    }),
    [`GET ${PLATFORM}/connectors/oauth/callback`]: signedIn(({ query }, { userid }) =>
      redeemCode(userid, query.get('code') ?? '', query.get('state') ?? '')
        ? done()
        : refuse('The code has served already, or is somebody else’s.'),
    ),
    [`POST ${PLATFORM}/feishu/app-registration/start`]: signedIn((call, { userid }) => {
      const entry = findConnector('feishu')!;
      // There is no return address here, so the caller learns the outcome by asking the status
      // route for this id.
      const consent = askForConsent({ userId: userid, entry, asksFor: 'registration' });
      return done({ registrationId: consent.id, launchUrl: pageOf(call, consent), expireIn: 600 });
    }),
    [`GET ${PLATFORM}/feishu/app-registration/status`]: signedIn(({ query }, { userid }) => {
      const consent = findConsent(query.get('registrationId') ?? '');
      // An unknown id gives undefined, which equals no user id, so it gets the same answer as
      // somebody else's registration.
      if (consent?.userId !== userid) return refuse('There is no such registration.', 404);
      // The answer has three states: undefined is still open, true has succeeded, false was
      // cancelled.
      if (consent.answer === undefined) return done({ status: 'PENDING', phase: 'LAUNCHED' });
      return done(
        consent.answer
          ? { status: 'SUCCESS', phase: 'SAVED', appId: `cli_${consent.id.slice(0, 8)}` }
          : { status: 'CANCELLED' },
      );
    }),
    [`POST ${PLATFORM}/feishu/oauth/authorize-url`]: signedIn((call, { userid }) => {
      // Only the beginning is looked at; the appId from the status route has it.
      if (!String(bodyOf(call).appId).startsWith('cli_')) return refuse('There is no such application.');
      const consent = askForConsent({ userId: userid, entry: findConnector('feishu')!, asksFor: 'access' });
      return done({ authorizeUrl: pageOf(call, consent) });
    }),

    [`GET ${MEDIA}/home`]: signedIn((_, { userid }) => done(homeOf(userid))),
    [`GET ${MEDIA}/search`]: signedIn(({ query }) => {
      // Unlike the search for connectors, this one tells capitals from small letters.
      const words = query.get('query') ?? '';
      const found = channels.filter(({ channelName, channelDesc }) =>
        `${channelName}\n${channelDesc}`.includes(words),
      );
      return done({ channels: found });
    }),
    [`POST ${MEDIA}/subscribe`]: signedIn((call, { userid }) => {
      const { channelId } = bodyOf(call);
      // The list of channels is asked first, so only ids that exist get into the subscriptions.
      if (!isKnownChannel(channelId)) return refuse('There is no such channel.', 404);
      subscribed(userid).add(String(channelId));
      return done();
    }),
    [`POST ${MEDIA}/unsubscribe/:id`]: signedIn(({ params }, { userid }) =>
      subscribed(userid).delete(params.id) ? done() : refuse('Nobody has subscribed to it.'),
    ),
    [`GET ${MEDIA}/ingest`]: signedIn((_, { userid }) =>
      done(
        channels
          .filter(({ channelIdentity }) => wished(userid).has(channelIdentity))
          .map((channel) => ({ ...channel, statusText: bothWays('等待收录', 'waiting') })),
      ),
    ),
    [`POST ${MEDIA}/ingest`]: signedIn((call, { userid }) => {
      // Wishes go by channelIdentity, subscriptions by channelId. Any identity is taken, but the
      // list of wishes shows only those that belong to a known channel.
      wished(userid).add(String(bodyOf(call).channelIdentity));
      return done();
    }),

    'GET /connect/consent/:id': ({ params }) => {
      // Neither consent route asks for a session: the id in the path finds the consent, which
      // carries its user with it.
      const consent = findConsent(params.id);
      return consent ? consentPage(consent) : new Reply(404, 'This page has expired.');
    },
    'POST /connect/consent/:id': answerPage,
    'GET /connect/icons/:code': icon,
  },
  reset: () => {
    resetConnectors();
    resetChannels();
  },
};
