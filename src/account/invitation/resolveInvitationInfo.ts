import { parseUrl } from '~/app/base/links/parseUrl';
import { type Fields, textOf } from '~/app/base/records/read';

const LINKS = ['inviteLink', 'referralLink', 'invitationLink', 'shareLink'];
const CODES = ['invitationCode', 'inviteCode', 'referralCode'];
const CODES_IN_LINK = ['referralCode', 'invitationCode', 'inviteCode'];

const firstOf = (names: string[], read: (name: string) => unknown) =>
  names.map((name) => textOf(read(name))).find(Boolean) ?? '';

function codeIn(link: string): string {
  const url = parseUrl(link, window.location.origin);
  return firstOf(CODES_IN_LINK, (name) => url?.searchParams.get(name));
}

/** With what the user invites others. The link that the service gives counts more than one in the profile. */
export function resolveInvitationInfo(profile: Fields, serviceLink = ''): { link: string; code: string } {
  const link = serviceLink || firstOf(LINKS, (name) => profile[name]);
  return { link, code: firstOf(CODES, (name) => profile[name]) || (link && codeIn(link)) };
}
