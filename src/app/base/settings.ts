/**
 * Addresses that belong to a deployment, not to the program. The page talks to its own origin; these are for links
 * that leave it.
 */

/** Where the product stands in public: share links and file addresses start here. */
export const PRODUCT_ORIGIN = 'https://orvex.example';

/** Further public origins that serve the product's files; like the product's own they may be shown the session. */
export const FILE_ORIGINS = [
  'https://www.orvex.example',
  'https://files.orvex.example',
  'https://share.orvex.example',
  'https://app.orvex.example',
];

/** Under which the files of the personal space are named in questions. */
export const FILE_SERVICE_ORIGIN = PRODUCT_ORIGIN;

/** WeChat's script for pages, and what it takes to be let use its functions. */
export const WECHAT = {
  sdkUrl: '/wechat/js-sdk.js',
  signatureApiUrl: '/wechat/signature',
  signUrl: '',
  launchAppId: 'orvex-app',
  miniProgramId: 'orvex-mini-program',
  /** What testers open in the phone app from there. */
  samplePage: `${PRODUCT_ORIGIN}/Zolt.A2A.OrvexChat.App/#/SharePreview?wxShareId=sample`,
};

/** The picture beside a link of ours in other applications. */
export const SHARE_COVER = `${PRODUCT_ORIGIN}/Zolt.A2A.OrvexChat.App/orvexAPP.jpg`;

/** Who answers for what the AI writes: named within the pictures that are shared. */
export const AIGC_PRODUCER = { id: 'orvex', code: 'orvex-chat' };

/** Opens a page of ours in the phone app, from any browser there; the page's address follows, encoded. */
export const APP_LINK = 'orvex://open?url=';

/** Serves the page that leads from a shared card into the mini-program. */
export const MINI_PROGRAM_ORIGIN = 'https://mini.orvex.example';

/** The online viewer of office files, which fetches them itself; on a page of its own origin it is the local one. */
export const OFFICE_VIEWER_EMBED_URL = '/op/embed.aspx';
/** Where that viewer finds files which the page reaches at an address of its own network. */
export const PUBLIC_FILE_ORIGIN = PRODUCT_ORIGIN;

/** Only from here, and from the page's own file service, are the HTML files of answers shown. */
export const TRUSTED_HTML_HOSTS = [new URL(PRODUCT_ORIGIN).host];

/** Adds our customer service to somebody's contacts in WeChat; stands in a code to be scanned there. */
export const CUSTOMER_SERVICE_LINK = 'https://service.orvex.example/wechat';

/** Stands for the code that binds somebody's WeChat, where testers look at its screens. */
export const SAMPLE_BINDING_LINK = 'https://service.orvex.example/wechat/bind/mock-binding-12345';

/** The whole rules of the growth plan, a document on the web. */
export const GROWTH_PLAN_RULES = `${PRODUCT_ORIGIN}/growth-plan/rules.html`;

/** Serves the mobile announcement pages. */
export const MOBILE_ANNOUNCEMENT_ORIGIN = 'https://mobile.orvex.example';

/** The terminal's mobile pages of a news item and of an announcement, for sources that have no link of their own. */
export const newsPageUrl = 'https://s.orvex.example/mobqarnweb/M/news.html';
export const announcementPageUrl = 'https://s.orvex.example/Mob.Qarn.Web/M/';

/** Serves news ids and company data; "" is the page's own origin. */
export const mobileSiteOrigin = '';

/** Pictures in the text of news are named from here. */
export const newsImageBase = PRODUCT_ORIGIN;

/** Serves what the cards of a fund show, in a plain browser; "" is the page's own origin. */
export const fundPageBrowserOrigin = '';

/** Serves the indices, funds and managers of the market home; "" is the page's own origin. */
export const fundServiceOrigin = '';
/** The application page of the fund site; its articles and managers stand behind a "#". */
export const fundSitePage = 'https://funds.orvex.example/app/index.html';

/** Where commands about companies and their shares are served. */
export const cloudCommandServiceBase = '/EquitySalesKv9Web/Service';

/** Serves what banks sell; "" is the page's own origin. */
export const bankServiceOrigin = '';

/** Serves meetings and their pictures; "" is the page's own origin. */
export const meetingServiceOrigin = '';

/** Take recordings of meetings: the first one as long as it answers. "" is the page's own origin. */
export const VOD_HOSTS = ['', '/backup'];
/** Where their bytes go; a real address names the bucket and the region in its host. */
export const VOD_STORAGE_URL = '/storage/vod/{bucket}/{region}';

/** Articles of public accounts open as a page of their own. */
export const ARTICLE_HOST = 'articles.example';

/** Public resources of the assistant's brand; the page fetches them through its own origin. */
export const AI_BRAND_HOST = 'pelmo.example';

/** News articles open inside the application only on pages served from here … */
export const NEWS_PAGE_DOMAINS = ['orvex.example', 'pelmo.example'];
/** … or from this one origin inside the house, */
export const NEWS_INTERNAL_PAGE_ORIGIN = 'http://localhost:5180';
/** and only when they stand on a host below one of these. */
export const NEWS_ARTICLE_DOMAINS = [...NEWS_PAGE_DOMAINS, 'news.example'];

/** On these hosts the page draws its own title bar, whatever the native host supports. */
export const ROUTE_HEADER_HOSTS = ['localhost', 'dev.orvex.example'];

/** Names the application to the speech service; "" where the service doesn't ask. */
export const SPEECH_APP_ID: string = '';

/** The gateway's service that knows the trading hours of every security. */
export const quoteStandardService = 'quotestd';

/** Where virtual agents answer whose records name no address of their own. */
export const virtualAgentEndpoint = '/zolt.strategy.reactagent/ReActStrategy.Agent/';
