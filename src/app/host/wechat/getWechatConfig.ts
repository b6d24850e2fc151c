import { WECHAT } from '~/app/base/settings';

interface WechatConfig {
  /** Signs addresses of pages, so that WeChat lets them use its functions. */
  signatureApiUrl: string;
  /** Signed in place of the page's own address; "" for that. */
  signUrl: string;
  /** The phone app's id with WeChat, by which it can be opened from there. */
  launchAppId: string;
  /** The account of our mini-program. */
  miniProgramId: string;
}

export const getWechatConfig = (): WechatConfig => WECHAT;

/** WeChat looks at the address without its fragment. */
export const getWechatSignUrl = (): string =>
  getWechatConfig().signUrl || window.location.href.split('#', 1)[0];
