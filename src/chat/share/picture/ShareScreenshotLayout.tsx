import { useLayoutEffect, useRef } from 'react';
import { getAppLanguage } from '~/i18n/appLanguage';
import { shrinkTables } from '~/ui/capture/shrinkTables';
import './ShareScreenshotLayout.css';

/** Nobody scrolls a picture sideways: it gets as wide as its widest table, up to here. */
const WIDEST = 960;

const HEADER = '/Zolt.A2A.OrvexChat.App/assets/imgs/nocdn/shareHeader';

/** Pixels that scroll out of sight in the widest part. */
const hiddenWidth = (element: Element) =>
  Math.max(
    0,
    ...Array.from(element.querySelectorAll('*'), (part) => {
      const hidden = part.scrollWidth - part.clientWidth;
      return hidden > 1 && /auto|scroll/.test(getComputedStyle(part).overflowX) ? hidden : 0;
    }),
  );

interface ShareScreenshotLayoutProps {
  /** Copies, which stand here from now on. */
  rounds: HTMLElement[];
  /** Told once, with what the picture is to show. */
  onLaidOut: (picture: HTMLElement) => void;
}

/** A picture of rounds before it is drawn: laid out behind the page, where nobody sees it. */
export function ShareScreenshotLayout({ rounds, onLaidOut }: ShareScreenshotLayoutProps) {
  const picture = useRef<HTMLDivElement>(null);
  const list = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    if (!picture.current || !list.current) return;
    list.current.append(...rounds);
    const width = picture.current.offsetWidth;
    picture.current.style.width = `${Math.min(Math.max(width, WIDEST), width + hiddenWidth(list.current))}px`;
    shrinkTables(list.current);
    onLaidOut(picture.current);
  }, [rounds, onLaidOut]);
  return (
    <div className="share-screenshot-scroll-box" aria-hidden>
      <div ref={picture} id="share-screenshot" className="screenshot-orvex-qa">
        <img
          className="hearder-image-share-img"
          src={`${HEADER}${getAppLanguage() === 'en-US' ? 'Ens2' : 'Chs2'}.png`}
          alt=""
        />
        <div ref={list} className="chat-list shared-qa-list" />
      </div>
    </div>
  );
}
