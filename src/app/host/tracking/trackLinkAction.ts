/*
 * Turns the name of an action into its tracking id and hands that on with the caller's parameters.
 */
import type { ActionParams } from './sendUserAction';
import { trackActionId } from './trackingAdapter';

/** What advisors do with the contents that they share and with their clients' conversations. */
const LINK_ACTION_CODES = {
  categoryClick: '001',
  searchClick: '002',
  creativeClick: '003',
  listView: '004',
  detailView: '005',
  remake: '006',
  creativeShare: '007',
  recentClient: '008',
  copy: '009',
  like: '010',
  dislike: '011',
  chatShare: '012',
  wechat: '013',
  timeline: '014',
  image: '015',
  copyLink: '016',
  alphabet: '017',
  allClient: '018',
  clientMenu: '019',
  rename: '020',
  renameConfirm: '021',
  terminate: '022',
  terminateConfirm: '023',
  record: '024',
} as const;

export type LinkAction = keyof typeof LINK_ACTION_CODES;

/**
 * Prefix and code are joined as text, so copy with '009' is reported as 922611320009; as numbers
 * the codes would lose their leading zeros.
 */
export const trackLinkAction = (action: LinkAction, params?: ActionParams): void =>
  trackActionId(`922611320${LINK_ACTION_CODES[action]}`, params);
