import { barButton, drawBar } from './bar';
import { localHost, recorded } from './calls';

/** How the phone shows an advertiser's page: below its own bar, and with our script in it. */

interface Message {
  action: string;
  hidden?: boolean;
}

const close = barButton('✕', 'close', () => history.back());
const bar = drawBar(close);
bar.style.transition = 'transform 160ms';

function obey(message: Message): void {
  if (message.action === 'visibility') bar.style.transform = message.hidden ? 'translateY(-100%)' : 'none';
}

const frame = document.createElement('iframe');
frame.src = location.pathname.replace('/splash/', '/splash/pages/');
frame.style.cssText = 'position:fixed;top:0;left:0;width:100%;height:100%;border:0';
frame.onload = () => {
  const { contentWindow: page, contentDocument: content } = frame;
  if (!page || !content) return;
  const { postMessage } = recorded({ postMessage: obey }, 'orvexSplashNavigation.');
  Object.assign(page, { webkit: { messageHandlers: { orvexSplashNavigation: { postMessage } } } });
  const script = content.createElement('script');
  script.src = '/Zolt.A2A.OrvexChat.App/orvex-splash-navigation.js';
  script.onload = () => (document.title = 'ready');
  content.head.append(script);
};
addEventListener('DOMContentLoaded', () => document.body.append(frame));
Object.assign(window, { __localHost: localHost });
