import { parseUrl } from '~/app/base/links/parseUrl';
import { ARTICLE_HOST, MOBILE_ANNOUNCEMENT_ORIGIN } from '~/app/base/settings';
import { checkVersion } from '~/app/base/versions';
import { getHostAdapter } from '../hostBridge';
import { getVersionTopThree } from '../hostUser';
import { openInBrowser } from './openInBrowser';
import { userAgentFlags } from '../userAgent';
import { tellHost } from '../zlobject';

/** The host shows it until the opened page draws its own. */
function hostPageBackground(): string {
  if (getHostAdapter().settings.getSync('appearance.effectiveTheme') !== 'dark') return '#FFFFFF';
  return checkVersion(getVersionTopThree(), '22.9.0') ? '#000000' : '#24282d';
}

const send = (operate: string, data: object): boolean =>
  tellHost('shellreq', JSON.stringify({ operate, data }));

const webViewPage = (url: string) => ({
  url,
  iswkwebview: 1,
  hassafebottom: false,
  isminiprogram: 'NO',
  functionid: '',
  backgroundcolor: hostPageBackground(),
});

/** Opens an address in a web view of its own, or in a new browser window. */
export function openUrlInHost(
  url: string,
  options: { target?: string; [field: string]: unknown } = { iswkwebview: 0 },
): void {
  if (!send('openurl', { ...webViewPage(url), ...options })) openInBrowser(url, options.target);
}

/** For pages that only make sense inside the host. */
function openInHostOnly(url: string): void {
  if (window.zlobject) send('openurl', webViewPage(url));
  else console.log('--跳转到webview新窗口--', url);
}

export interface Notice {
  id: string;
  title: string;
  publishdate: string;
  zoltcode: string;
}

/** Announcements have a native page on iOS from 23.6.0 on; elsewhere the web page shows them. */
export function openNoticeDetail({ id, title, publishdate, zoltcode }: Notice): void {
  const hasNativePage =
    (userAgentFlags.ios || userAgentFlags.iPad) && checkVersion(getVersionTopThree(), '23.6.0');
  if (hasNativePage) {
    const [code, noticeid, noticetitle, noticedate] = [zoltcode, id, title, publishdate].map((value) =>
      String(value ?? ''),
    );
    send('opennotice', { zoltcode: code, noticeid, noticetitle, noticedate, attachcounts: 1 });
  } else {
    openInHostOnly(`${MOBILE_ANNOUNCEMENT_ORIGIN}/Mob.Qarn.Web/M/#/NA/${encodeURIComponent(id)}`);
  }
}

const isArticle = (url: string): boolean => parseUrl(url)?.host === ARTICLE_HOST;

/** A research report has only a native page; the reports that are articles open as such. */
export function openResearchReport(docId: string, docTitle: string, url = ''): void {
  if (!window.zlobject) console.log('--跳转到研报详情--', docId);
  else if (isArticle(url)) openInHostOnly(url);
  else send('pagejump', { functionid: '80000001', isNoInfo: 1, docId, docTitle });
}

export function openOrvexBox(item: unknown): void {
  // The item may carry the link of a private file: it stays out of the console.
  if (!send('pagejump', { functionid: 'OrvexBoxWebJumpCommand', item })) console.log('--orvexBox--');
}
