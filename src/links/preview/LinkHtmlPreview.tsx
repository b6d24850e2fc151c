import { memo, type RefObject, useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { usePageVisible } from '~/app/host/page/usePageVisible';
import { recordOf } from '~/app/base/records/read';
import { BrandLoading } from '~/ui/BrandLoading';
import { addFrameScript } from '~/ui/html/addFrameScript';
import { addressToShare } from '~/app/host/wechat/addressToShare';
import { fileShareLink } from '~/chat/share/file/projectFileShare';
import { HtmlFrame } from '~/ui/html/HtmlFrame';
import { StillNote } from '~/ui/html/StillNote';
import { useLoad } from '~/ui/load/useLoad';
import { StatusPanel } from '~/ui/StatusPanel';
import { creativePreviewUrl } from '../creativePreviewUrl';
import './LinkHtmlPreview.css';
import { loadCreative } from './loadCreative';
import { HEIGHT_MESSAGE, MAX_HEIGHT, reportHeight } from './reportHeight';
import { useFrameGrant } from './useFrameGrant';

interface LinkHtmlPreviewProps {
  /** Of the creative's page. Nothing is shown of one that doesn't lie with us. */
  url?: string;
  title?: string;
  /** One of many in a list: it waits for its turn, and answers to no touch. */
  compact?: boolean;
  /** Without scroll bars. */
  fill?: boolean;
  /** As tall as the creative, so that the page around it scrolls. */
  documentScroll?: boolean;
  /** On a page for strangers: the creative is read without the session. */
  isPublic?: boolean;
}

/** What is left of the screen below a header, about. */
const screenful = () => Math.round(window.innerHeight * 0.85);
/** The small ones have no button for it. */
const TRY_AGAIN_MS = 30_000;
const WITHOUT_SCROLL_BARS = 'html, body { scrollbar-width: none } ::-webkit-scrollbar { display: none }';

interface CreativeFrameProps extends Omit<LinkHtmlPreviewProps, 'url'> {
  address: string;
}

function CreativeFrame({ address, title, compact, fill, documentScroll, isPublic }: CreativeFrameProps) {
  const { t } = useTranslation();
  const prepare = (page: Document) => {
    if (fill)
      page.head.append(Object.assign(page.createElement('style'), { textContent: WITHOUT_SCROLL_BARS }));
    if (documentScroll) addFrameScript(page, reportHeight, HEIGHT_MESSAGE, screenful(), MAX_HEIGHT);
  };
  const load = useLoad(
    `${fill} ${documentScroll} ${address}`,
    (signal) => loadCreative(address, signal, prepare, isPublic),
    { isOnce: true },
  );
  const { status, retry } = load;
  useEffect(() => {
    if (!compact || status !== 'failed') return undefined;
    const timer = setTimeout(retry, TRY_AGAIN_MS);
    return () => clearTimeout(timer);
  }, [compact, status, retry]);
  if (load.status === 'ready') {
    const { html, isStill } = load.data;
    const frame = (
      <HtmlFrame
        allows={isStill ? 'requests' : 'scripts'}
        title={title || t('linkCreativeHtmlPreview')}
        html={html}
        scrolling={compact ? 'no' : undefined}
        tabIndex={compact ? -1 : undefined}
      />
    );
    if (!isStill || compact) return frame;
    return (
      <div className="orvex-link-html-preview__still">
        <StillNote link={isPublic ? addressToShare() : fileShareLink(new URL(address).pathname)} />
        {frame}
      </div>
    );
  }
  return (
    <div className="orvex-link-html-preview__state">
      {load.status === 'loading' ? (
        <BrandLoading label={t('linkCreativePreviewLoading')} />
      ) : (
        <StatusPanel
          role={compact ? 'status' : 'alert'}
          title={t('linkCreativePreviewUnavailable')}
          actions={compact ? [] : [{ label: t('linkMarketRetry'), onClick: load.retry }]}
        />
      )}
    </div>
  );
}

/** How tall the document in a frame within `box` says that it is. */
function useReportedHeight(box: RefObject<Element | null>): number {
  const [height, setHeight] = useState(0);
  useEffect(() => {
    const hear = ({ source, data }: MessageEvent) => {
      const { type, height: told } = recordOf(data);
      if (type !== HEIGHT_MESSAGE || source !== box.current?.querySelector('iframe')?.contentWindow) return;
      if (typeof told === 'number' && told > 0 && told <= MAX_HEIGHT) setHeight(Math.ceil(told));
    };
    window.addEventListener('message', hear);
    return () => window.removeEventListener('message', hear);
  }, [box]);
  return height;
}

function Preview(props: CreativeFrameProps) {
  const { compact = false, fill, documentScroll } = props;
  const { t } = useTranslation();
  const box = useRef<HTMLElement>(null);
  const height = useReportedHeight(box);
  const hasFrame = useFrameGrant(box, compact);
  const isPageVisible = usePageVisible();
  const modifiers = `${compact ? ' orvex-link-html-preview--compact' : ''}${fill ? ' orvex-link-html-preview--fill' : ''}`;
  return (
    <section
      ref={box}
      className={`orvex-link-html-preview${modifiers}`}
      style={documentScroll ? { height: height || screenful() } : undefined}
      aria-label={t('linkCreativeHtmlPreview')}
    >
      {hasFrame && isPageVisible ? (
        <CreativeFrame {...props} />
      ) : (
        <div className="orvex-link-html-preview__placeholder" aria-hidden />
      )}
    </section>
  );
}

/** Shows the page of a creative, alive but a stranger to ours. */
export const LinkHtmlPreview = memo(function LinkHtmlPreview({ url, ...props }: LinkHtmlPreviewProps) {
  const address = creativePreviewUrl(url);
  // Another page has another height.
  return address && <Preview key={address} address={address} {...props} />;
});
