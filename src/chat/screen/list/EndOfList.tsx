import type { RefObject } from 'react';
import { useTranslation } from 'react-i18next';
import { listScroll } from '~/chat/engine/item/listScroll';
import { Icon } from '~/ui/icons/Icon';
import './EndOfList.css';
import { useInViewport } from './useInViewport';

/** The mark below the last answer, and the way back to it for a reader who is far away. */
export function EndOfList({ containerRef }: { containerRef: RefObject<HTMLElement | null> }) {
  const { t } = useTranslation();
  const { watch, isInView } = useInViewport({ root: containerRef, threshold: 0.1 });
  const goToEnd = () => containerRef.current && listScroll(containerRef.current).toEnd({ smooth: true });
  return (
    <>
      <div ref={watch} id="bottom-line" />
      {!isInView && (
        <div className="scroll-to-bottom-icon">
          <button
            type="button"
            className="scroll-to-bottom-icon-box"
            aria-label={t('chat.toEnd')}
            onClick={goToEnd}
          >
            <Icon name="down" className="scroll-to-bottom-icon-box-icon" />
          </button>
        </div>
      )}
    </>
  );
}
