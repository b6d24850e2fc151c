import { localHost, recorded } from './calls';
import { allowOpenTags, defineOpenTags } from './openTags';
import { signPage } from './signPage';

interface Setup {
  appId: string;
  timestamp: string;
  nonceStr: string;
  signature: string;
  jsApiList: string[];
  openTagList?: string[];
}

type Card = { fail?: (error: { errMsg: string }) => void };

let allowed: string[] = [];
let tellReady = () => undefined as void;
let tellError = (_error: { errMsg: string }) => undefined as void;

/** Nothing works before the page has shown a signature for its own address. */
const guarded = (name: string) => (card: Card) => {
  if (!allowed.includes(name)) card.fail?.({ errMsg: `${name}:fail, permission denied` });
};

const sdk = {
  config: ({ timestamp, nonceStr, signature, jsApiList, openTagList = [] }: Setup) => {
    const isValid = signature === signPage(location.href.split('#')[0], timestamp, nonceStr);
    if (isValid) allowed = jsApiList;
    allowOpenTags(isValid ? openTagList : []);
    setTimeout(() => (isValid ? tellReady() : tellError({ errMsg: 'config:invalid signature' })), 50);
  },
  ready: (callback: () => void) => void (tellReady = callback),
  error: (callback: typeof tellError) => void (tellError = callback),
  updateAppMessageShareData: guarded('updateAppMessageShareData'),
  updateTimelineShareData: guarded('updateTimelineShareData'),
};

Object.assign(window, { __localHost: localHost, wx: recorded(sdk, 'wx.') });
defineOpenTags();
