import { heldPhone } from './heldPhone';

/** Whoever has the phone in hand can look at what he has shared, as those do who get it. */
function tellShared(title: string, hash: string): void {
  const address = `${location.pathname}?host=wechat${hash}`;
  heldPhone()?.__localNotice({ title: '微信 WeChat', text: title }, () => window.open(address, '_blank'));
}

export const wechatShare = {
  shareContent: (title: string, _content: string, _type: number, payload: string) => {
    const { url } = JSON.parse(payload) as { url?: string };
    if (url) tellShared(title, new URL(url).hash);
  },
  /** A card of a mini-program, which shows the same as the page for everybody. */
  sharePreparedCustomerContent: (card: string) => {
    const { title, path } = JSON.parse(card) as { title: string; path: string };
    tellShared(title, `#/linkShare${path.slice(path.indexOf('?'))}`);
    return true;
  },
};
