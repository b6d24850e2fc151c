import { MINI_PROGRAM_ORIGIN } from '~/app/base/settings';

/** Where the host can send something, by the numbers that it knows. */
export const SHARE_CHANNELS = { card: 0, weibo: 3, wechat: 4, timeline: 5 } as const;
export type ShareChannel = (typeof SHARE_CHANNELS)[keyof typeof SHARE_CHANNELS];

const redirectPage = (shareId: string) =>
  `${MINI_PROGRAM_ORIGIN}/Zolt.A2A.OrvexChat.Mobile/#/miniAppRedirect?shareId=${shareId}&flag=kqshare`;

function payloadFor(channel: number, title: string, content: string, target: string): object | undefined {
  switch (channel) {
    case SHARE_CHANNELS.card:
      return { izoltsharetype: '14', title, url: redirectPage(target), content };
    case SHARE_CHANNELS.weibo:
      return { weiboTitle: '', weiboContent: `${title}，${content}${target}`, weiboUrl: target };
    case SHARE_CHANNELS.wechat:
      return { title, content, url: target };
    case SHARE_CHANNELS.timeline:
      // Moments show the title alone.
      return { title: title + content, content, url: target };
    default:
      return undefined;
  }
}

/** What the host gets for a channel; "" when there is nothing to share there. `target` is a link, for a card the id of the share. */
export function buildSharePayload(channel: number, title: string, content: string, target: string): string {
  const payload = payloadFor(channel, title, content, target);
  return payload ? JSON.stringify(payload) : '';
}
