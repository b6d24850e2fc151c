/**
 * Addresses that belong to a deployment, not to the program. The page talks to its own origin; these are for links
 * that leave it.
 */

/** Where the product stands in public: share links and file addresses start here. */
export const PRODUCT_ORIGIN = 'https://orvex.example';

/** Serves the mobile announcement pages. */
export const MOBILE_ANNOUNCEMENT_ORIGIN = 'https://mobile.orvex.example';

/** Articles of public accounts open as a page of their own. */
export const ARTICLE_HOST = 'articles.example';

/** Public resources of the assistant's brand; the page fetches them through its own origin. */
export const AI_BRAND_HOST = 'pelmo.example';
