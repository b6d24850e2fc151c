import { useEffect, useState } from 'react';
import { useSearchParams } from 'react-router';
import { isFirstScreen, leavePage } from '~/app/host/navigation/pageNavigation';
import { isWechatBrowser } from '~/app/host/wechat/isWechatBrowser';
import { BrandLoading } from '~/ui/BrandLoading';
import { Button } from '~/ui/controls/Button';
import { IconButton } from '~/ui/controls/IconButton';
import { takeTitle } from '~/ui/header/useRouteAppHeader';
import { useLoad } from '~/ui/load/useLoad';
import logo from '~/ui/pictures/assistantAvatar.svg';
import { showToast } from '~/ui/showToast';
import { isShareToken } from '../createCustomerShare';
import { LinkHtmlPreview } from '../preview/LinkHtmlPreview';
import { LaunchTag } from './LaunchTag';
import './LinkSharePage.css';
import { DESCRIPTION, loadSharedCreative, type SharedCreative } from './loadSharedCreative';
import { useLaunchTag } from './useLaunchTag';

const OWN_PICTURE = './assets/imgs/zolt.png';

const isSecure = (address: string) => /^https:\/\//i.test(address);

/** A page that was opened by itself has nothing behind it: it closes. */
function close(): void {
  if (isFirstScreen() && leavePage()) return;
  if (window.history.length > 1) window.history.back();
  else window.close();
}

function Author({ advisor, avatarUrl }: Pick<SharedCreative, 'advisor' | 'avatarUrl'>) {
  const [failed, setFailed] = useState('');
  const picture = isSecure(avatarUrl) && avatarUrl !== failed ? avatarUrl : OWN_PICTURE;
  return (
    <div className="orvex-link-share__author">
      <img src={picture} alt="" referrerPolicy="no-referrer" onError={() => setFailed(picture)} />
      <span>{advisor}</span>
    </div>
  );
}

interface SummaryProps {
  title: string;
  text: string;
  coverUrl?: string;
}

const Summary = ({ title, text, coverUrl = '' }: SummaryProps) => (
  <div className="orvex-link-share__summary">
    {isSecure(coverUrl) && <img src={coverUrl} alt="" referrerPolicy="no-referrer" />}
    <h1>{title}</h1>
    <p>{text}</p>
  </div>
);

/** The document's name, also where WeChat or a search shows it. */
function useDocumentTexts(creative: SharedCreative | undefined): void {
  useEffect(() => {
    if (!creative) return undefined;
    document.querySelector('meta[name=description]')?.setAttribute('content', creative.description);
    return takeTitle(creative.title);
  }, [creative]);
}

const explain = () =>
  void showToast(
    isWechatBrowser() ? '小程序入口暂不可用，请稍后重试。' : '请在微信中打开此链接，再前往小程序。',
  );

/** What an advisor has posted, for everybody: they see the creative, and get to him by our mini-program. */
export function LinkSharePage() {
  const token = useSearchParams()[0].get('shareToken') ?? '';
  const isValid = isShareToken(token);
  const load = useLoad(isValid && token, (signal) => loadSharedCreative(token, signal), { isOnce: true });
  const creative = isValid ? load.data : undefined;
  const hasLaunchTag = useLaunchTag(creative);
  useDocumentTexts(creative);

  const content = () => {
    if (!isValid) return <Summary title="分享链接无效" text={DESCRIPTION} />;
    if (creative?.pageUrl)
      return <LinkHtmlPreview url={creative.pageUrl} title={creative.title} fill isPublic />;
    if (creative)
      return <Summary title={creative.title} text={creative.description} coverUrl={creative.coverUrl} />;
    if (load.status === 'loading') return <BrandLoading />;
    return <Summary title="分享内容暂不可用" text="请稍后重试或向分享者获取新的链接。" />;
  };
  return (
    <div className="orvex-link-share">
      <header className="orvex-link-share__header">
        <IconButton icon="close" label="关闭" onClick={close} />
        <span>ZoltAI</span>
      </header>
      <Author advisor={creative?.advisor ?? 'ZoltAI'} avatarUrl={creative?.avatarUrl ?? ''} />
      <div className="orvex-link-share__main">{content()}</div>
      <footer className="orvex-link-share__footer">
        <span className="orvex-link-share__brand">
          <img src={logo} alt="" />
          ZoltAI
        </span>
        <div className="orvex-link-share__launch">
          {hasLaunchTag ? (
            <LaunchTag token={token} />
          ) : (
            <Button kind="filled" isSmall className="orvex-link-share__open" onClick={explain}>
              前往小程序
            </Button>
          )}
        </div>
      </footer>
    </div>
  );
}
