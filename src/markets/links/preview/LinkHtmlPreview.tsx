import { memo, type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { usePageVisible } from '~/app/host/page/usePageVisible';
import { BrandLoading } from '~/ui/BrandLoading';
import { addFrameScript } from '~/ui/html/addFrameScript';
import { HtmlFrame } from '~/ui/html/HtmlFrame';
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
}

/** What fills the screen in a creative is as tall as its frame was before it told its height. */
const SCREENFUL = '80vh';
const WITHOUT_SCROLL_BARS = 'html, body { scrollbar-width: none } ::-webkit-scrollbar { display: none }';

interface CreativeFrameProps extends Omit<LinkHtmlPreviewProps, 'url'> {
  address: string;
  onHeight: (height: number) => void;
}

/** Hears how tall the document in the frame is. */
function useReportedHeight(frame: RefObject<HTMLIFrameElement | null>, onHeight: (height: number) => void) {
  const hear = useEffectEvent(({ source, data }: MessageEvent) => {
    if (!source || source !== frame.current?.contentWindow || data?.type !== HEIGHT_MESSAGE) return;
    const { height } = data;
    if (typeof height === 'number' && height > 0 && height <= MAX_HEIGHT) onHeight(Math.ceil(height));
  });
  useEffect(() => {
    window.addEventListener('message', hear);
    return () => window.removeEventListener('message', hear);
  }, []);
}

function CreativeFrame({ address, title, compact, fill, documentScroll, onHeight }: CreativeFrameProps) {
  const { t } = useTranslation();
  const frame = useRef<HTMLIFrameElement>(null);
  useReportedHeight(frame, onHeight);
  const prepare = (page: Document) => {
    if (fill)
      page.head.append(Object.assign(page.createElement('style'), { textContent: WITHOUT_SCROLL_BARS }));
    if (documentScroll) addFrameScript(page, reportHeight, HEIGHT_MESSAGE, MAX_HEIGHT);
  };
  const load = useLoad(
    `${fill} ${documentScroll} ${address}`,
    (signal) => loadCreative(address, signal, prepare),
    { isOnce: true },
  );
  if (load.status === 'ready')
    return (
      <HtmlFrame
        ref={frame}
        allows="scripts"
        title={title || t('linkCreativeHtmlPreview')}
        html={load.data}
        scrolling={compact ? 'no' : undefined}
        tabIndex={compact ? -1 : undefined}
      />
    );
  return (
    <div className="orvex-link-html-preview__state">
      {load.status === 'loading' ? (
        <BrandLoading label={t('linkCreativePreviewLoading')} />
      ) : (
        <StatusPanel
          role="alert"
          title={t('linkCreativePreviewUnavailable')}
          actions={compact ? [] : [{ label: t('linkMarketRetry'), onClick: load.retry }]}
        />
      )}
    </div>
  );
}

function Preview(props: Omit<CreativeFrameProps, 'onHeight'>) {
  const { compact = false, fill, documentScroll } = props;
  const { t } = useTranslation();
  const box = useRef<HTMLElement>(null);
  const [height, setHeight] = useState(0);
  const hasFrame = useFrameGrant(box, compact);
  const isPageVisible = usePageVisible();
  const modifiers = `${compact ? ' orvex-link-html-preview--compact' : ''}${fill ? ' orvex-link-html-preview--fill' : ''}`;
  return (
    <section
      ref={box}
      className={`orvex-link-html-preview${modifiers}`}
      style={documentScroll ? { height: height || SCREENFUL } : undefined}
      aria-label={t('linkCreativeHtmlPreview')}
    >
      {hasFrame && isPageVisible ? (
        <CreativeFrame {...props} onHeight={setHeight} />
      ) : (
        <div className="orvex-link-html-preview__placeholder" aria-hidden />
      )}
    </section>
  );
}

/** Shows the page of a creative, alive but a stranger to ours. */
export const LinkHtmlPreview = memo(({ url, ...props }: LinkHtmlPreviewProps) => {
  const address = creativePreviewUrl(url);
  // Another page has another height.
  return address && <Preview key={address} address={address} {...props} />;
});
