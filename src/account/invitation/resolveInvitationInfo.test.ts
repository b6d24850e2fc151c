// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { resolveInvitationInfo } from './resolveInvitationInfo';

const LINK = 'https://a.example/?inviteCode=C3&invitationCode=B2&referralCode=A1';

it.each([
  ['the profile’s own', { inviteCode: 'X9', shareLink: LINK }, undefined, { link: LINK, code: 'X9' }],
  ['a code in the link', { referralLink: LINK }, undefined, { link: LINK, code: 'A1' }],
  [
    'the service’s link first',
    { inviteLink: LINK },
    '/?inviteCode=D4',
    { link: '/?inviteCode=D4', code: 'D4' },
  ],
  ['no code in what is no address', { inviteLink: 'http://' }, undefined, { link: 'http://', code: '' }],
  ['nothing', {}, undefined, { link: '', code: '' }],
])('takes %s', (_case, profile, serviceLink, info) => {
  expect(resolveInvitationInfo(profile, serviceLink)).toEqual(info);
});
