import { type Fields, textOf } from '~/app/base/records/read';

const LINKS = ['inviteLink', 'referralLink', 'invitationLink', 'shareLink'];
const CODES = ['invitationCode', 'inviteCode', 'referralCode'];
const CODES_IN_LINK = ['referralCode', 'invitationCode', 'inviteCode'];

const firstOf = (names: string[], read: (name: string) => unknown) =>
  names.map((name) => textOf(read(name))).find(Boolean) ?? '';

function codeIn(link: string): string {
  try {
    const { searchParams } = new URL(link, window.location.origin);
    return firstOf(CODES_IN_LINK, (name) => searchParams.get(name));
  } catch {
    return '';
  }
}

/** With what the user invites others. The link that the service gives counts more than one in the profile. */
export function resolveInvitationInfo(profile: Fields, serviceLink = ''): { link: string; code: string } {
  const link = serviceLink || firstOf(LINKS, (name) => profile[name]);
  return { link, code: firstOf(CODES, (name) => profile[name]) || (link && codeIn(link)) };
}
