import { Reply } from './service';

/** Types that browsers show as a page, with its scripts. */
const IS_PAGE = /^text\/html|[/+]xml\b/i;

/**
 * A file of the file service. Anybody may have written it: opened by its address it would otherwise be a page of our own
 * origin. Other types go without, since browsers show no PDF that they have to hold so.
 */
export const storedFile = ({ type, body }: { type: string; body: string | Uint8Array }): Reply =>
  new Reply(200, body, {
    'content-type': type,
    // Of a type that says nothing browsers make what they find in the file.
    'x-content-type-options': 'nosniff',
    ...(IS_PAGE.test(type) && { 'content-security-policy': 'sandbox allow-scripts' }),
  });
