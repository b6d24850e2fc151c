/*
 * Reports a footer action to the chat tracking, and to the link tracking as well when the query in
 * the page's hash says from=linkClient. Two complete records translate the action, so a new
 * FooterAction doesn't compile until both have an entry for it.
 */
import { getUrlParams } from '~/app/base/links/getUrlParams';
import { type LinkAction, trackLinkAction } from '~/app/host/tracking/trackLinkAction';
import { type ChatTrackAction, trackChatActionIfEnabled } from '~/app/host/tracking/trackingAdapter';

type FooterAction = 'copy' | 'like' | 'dislike' | 'share';

const CHAT_ACTIONS: Record<FooterAction, ChatTrackAction> = {
  copy: 'answerCopy',
  like: 'answerLike',
  dislike: 'answerDislike',
  share: 'answerShare',
};

const LINK_ACTIONS: Record<FooterAction, LinkAction> = {
  copy: 'copy',
  like: 'like',
  dislike: 'dislike',
  share: 'chatShare',
};

/** An advisor reads the conversation of a client. */
const isClientRecord = () => getUrlParams(window.location.hash.split('?')[1]).from === 'linkClient';

export function trackFooterAction(action: FooterAction): void {
  trackChatActionIfEnabled(CHAT_ACTIONS[action]);
  if (isClientRecord()) trackLinkAction(LINK_ACTIONS[action]);
}
