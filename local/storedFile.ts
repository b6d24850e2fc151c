import { Reply } from './service';

/** Types that browsers show as a page, with its scripts. */
const IS_PAGE = /^text\/html|[/+]xml\b/;

/**
 * A file of the file service. Anybody may have written it: opened by its address it would otherwise be a page of our own
 * origin. Other types go without, since browsers show no PDF that they have to hold so.
 */
export const storedFile = ({ type, body }: { type: string; body: string | Uint8Array }): Reply =>
  new Reply(200, body, {
    'content-type': type,
    ...(IS_PAGE.test(type) && {
      'content-security-policy': 'sandbox allow-scripts',
      'x-content-type-options': 'nosniff',
    }),
  });
