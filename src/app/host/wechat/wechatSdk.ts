import { WECHAT } from '~/app/base/settings';
import type { WechatSignature } from './fetchWechatSignature';

export interface WechatCard {
  title: string;
  /** Chats show it, Moments don't. */
  desc?: string;
  link: string;
  imgUrl: string;
  fail?: (error: unknown) => void;
}

export interface WechatSetup extends WechatSignature {
  jsApiList: string[];
  openTagList?: string[];
}

/** What WeChat's script puts into the page. Older ones lack some of the functions. */
export interface WechatSdk {
  config: (setup: WechatSetup) => void;
  ready: (callback: () => void) => void;
  error: (callback: (error: { errMsg?: string; message?: string }) => void) => void;
  updateAppMessageShareData?: (card: WechatCard) => void;
  updateTimelineShareData?: (card: WechatCard) => void;
}

declare global {
  interface Window {
    wx?: Partial<WechatSdk>;
  }
}

const SCRIPT_ID = 'orvex-wechat-js-sdk';

const isSdk = (wx: Partial<WechatSdk> | undefined): wx is WechatSdk => typeof wx?.config === 'function';

/** Loads WeChat's script once for the page. */
export function loadWechatSdk(): Promise<WechatSdk> {
  if (isSdk(window.wx)) return Promise.resolve(window.wx);
  return new Promise((resolve, reject) => {
    const script = document.getElementById(SCRIPT_ID) ?? document.createElement('script');
    script.addEventListener('load', () => {
      if (isSdk(window.wx)) resolve(window.wx);
      else reject(new Error('微信 JS-SDK 已加载，但未发现 wx.config。'));
    });
    script.addEventListener('error', () => {
      // The next one who asks tries again.
      script.remove();
      reject(new Error('微信 JS-SDK 加载失败。'));
    });
    if (script.isConnected || !(script instanceof HTMLScriptElement)) return;
    script.id = SCRIPT_ID;
    script.async = true;
    script.src = WECHAT.sdkUrl;
    document.head.append(script);
  });
}

/** Resolves when WeChat lets the page use the functions. */
export const configureWechatSdk = (
  sdk: WechatSdk,
  signature: WechatSignature,
  functions: Pick<WechatSetup, 'jsApiList' | 'openTagList'>,
): Promise<void> =>
  new Promise((resolve, reject) => {
    sdk.ready(resolve);
    sdk.error(({ errMsg, message }) => reject(new Error(`wx.error: ${errMsg || message || '未知错误'}`)));
    sdk.config({ ...signature, ...functions });
  });
