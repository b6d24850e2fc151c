/*
 * Shows slides in a dialog, side by side on one strip that is shifted to bring the current one
 * into view. A single index ties together the strip, the dots, the dialog's label and the buttons,
 * and both the buttons and swipes change it through the same two functions. Stepping on from the
 * last slide calls onClose. Pressing a picture hands its whole item to onNavigate, so the caller
 * decides by its kind where to go.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { CenterDialog } from '~/ui/layer/CenterDialog';
import { useAuthImage } from '~/ui/pictures/useAuthImage';
import { pressProps } from '~/ui/touch/pressProps';
import { useSwipeGesture } from '~/ui/touch/useSwipeGesture';
import { Button } from '~/ui/controls/Button';
import './HomeAnnouncementPopup.css';

interface Slide {
  /**
   * Serves as React key for both the slide and its dot, so it must be unique among the items.
   */
  key: string;
  /** Texts of configured slides are ready; those of others are message keys. */
  title: string;
  /**
   * Each line is its own React key too, so the lines of one slide must differ.
   */
  lines: string[];
  image: string;
  /** The picture is handed out only with the session. */
  authenticatedImage?: boolean;
  /** Closing counts as having read it. */
  closeOnRead: boolean;
}

/** One slide, and where its picture leads. */
export type AnnouncementItem = Slide &
  (
    | { kind: 'topup' }
    | { kind: 'home'; tabKey: string }
    | { kind: 'expert'; focus: string }
    | { kind: 'configured'; path?: string }
  );

/** Nothing where the picture doesn't come: the words say enough. */
function SlidePicture({ image, authenticatedImage = false }: Slide) {
  // A hook has to run on every render, so a picture that needs no session passes undefined instead
  // of skipping the call.
  const { link } = useAuthImage(authenticatedImage ? image : undefined);
  // While there is no link yet, src stays empty; the bare address isn't used in its place.
  const src = authenticatedImage ? link : image;
  return src ? <img src={src} alt="" /> : null;
}

interface HomeAnnouncementPopupProps {
  visible: boolean;
  items: AnnouncementItem[];
  onClose: () => void;
  /**
   * The popup neither closes nor moves on by itself after this call.
   */
  onNavigate: (item: AnnouncementItem) => void;
}

/** News of the application, one slide after the other. */
export function HomeAnnouncementPopup({ visible, items, onClose, onNavigate }: HomeAnnouncementPopupProps) {
  const { t } = useTranslation();
  // Counts from 0: at 2 the strip is shifted by -200%, and the third dot is the current one.
  const [index, setIndex] = useState(0);
  const isLast = index >= items.length - 1;
  // With three slides, index 2 is the last (2 >= 2), so the button and a swipe forward both close
  // the popup there.
  const showNext = () => (isLast ? onClose() : setIndex(index + 1));
  // The lower limit is for swipes, as the back button isn't drawn on the first slide.
  const goBack = () => setIndex(Math.max(0, index - 1));
  const swipe = useSwipeGesture({ onNext: showNext, onBack: goBack });
  const textOf = ({ kind }: AnnouncementItem, text: string) => (kind === 'configured' ? text : t(text));
  const link = (item: AnnouncementItem, heading: string) => ({
    ...pressProps(() => onNavigate(item)),
    'aria-label': heading,
  });
  // At least one item is needed, even while the popup is hidden, because the dialog's label reads
  // the title of this slide.
  const shown = items[index];

  return (
    <CenterDialog
      popupClassName="home-announcement-popup"
      className="home-announcement-popup__card"
      label={textOf(shown, shown.title)}
      visible={visible}
      onClose={onClose}
      {...swipe}
    >
      <div className="home-announcement-popup__viewport">
        <div
          className="home-announcement-popup__slides"
          style={{ transform: `translateX(${-100 * index}%)` }}
        >
          {items.map((item) => {
            // A configured slide without a path leads nowhere: false is spread into the picture's
            // box, which adds no props, so it can't be pressed.
            const leads = item.kind !== 'configured' || !!item.path;
            const heading = textOf(item, item.title);
            return (
              <section key={item.key} className="home-announcement-popup__slide" aria-hidden={item !== shown}>
                <div className="home-announcement-popup__picture" {...(leads && link(item, heading))}>
                  <SlidePicture {...item} />
                </div>
                <h2>{heading}</h2>
                {item.lines.map((line) => (
                  <p key={line}>{textOf(item, line)}</p>
                ))}
              </section>
            );
          })}
        </div>
      </div>
      {items.length > 1 && (
        <div className="home-announcement-popup__dots" aria-hidden>
          {items.map(({ key }, position) => (
            <i key={key} className={position === index ? 'is-current' : undefined} />
          ))}
        </div>
      )}
      <div className="home-announcement-popup__actions">
        {index > 0 && <Button onClick={goBack}>{t('MyHomeFeatureBack')}</Button>}
        <Button kind="filled" onClick={showNext}>
          {t(isLast ? 'MyHomeFeatureClose' : 'MyHomeFeatureNext')}
        </Button>
      </div>
    </CenterDialog>
  );
}
