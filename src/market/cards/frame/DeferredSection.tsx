import { type CSSProperties, type ReactNode, Suspense, useEffect, useRef, useState } from 'react';
import { PaneActivityContext, usePaneActivity } from '~/market/data/panes/usePaneActivity';
import { watchNear, whenNear } from '~/ui/whenNear';
import { holdPlace } from './holdPlace';
import { SectionErrorBoundary } from './SectionErrorBoundary';
import { SectionPlaceholder } from './SectionPlaceholder';

/** So far below the screen a section begins to load. */
const AHEAD = 400;

interface DeferredSectionProps {
  /** Of the section as it usually is. Were all of them small, all would be near at once. */
  height?: number;
  /** Is asked for at once, wherever the reader is: the page's expert needs it. */
  isNeeded?: boolean;
  children: () => ReactNode;
}

/** Draws a section once the reader comes near it. When he has gone on, live data draws nothing until he is back. */
export function DeferredSection({ height = 240, isNeeded = false, children }: DeferredSectionProps) {
  const place = useRef<HTMLDivElement>(null);
  const [isActive, setIsActive] = useState(isNeeded);
  const [isNear, setIsNear] = useState(true);
  const isAround = usePaneActivity();
  useEffect(() => whenNear(place.current, AHEAD, () => setIsActive(true)), []);
  useEffect(
    () => (isActive && !isNeeded ? watchNear(place.current, AHEAD, setIsNear) : undefined),
    [isActive, isNeeded],
  );
  useEffect(() => holdPlace(place.current), []);
  return (
    <div ref={place} style={{ '--section-height': `${height}px` } as CSSProperties}>
      {isActive ? (
        <PaneActivityContext value={isAround && isNear}>
          <SectionErrorBoundary>
            <Suspense fallback={<SectionPlaceholder height={height} />}>{children()}</Suspense>
          </SectionErrorBoundary>
        </PaneActivityContext>
      ) : (
        // Nobody sees it, and dozens of moving placeholders would keep the page busy.
        <div className="orvex-assets-stock-detail__section" style={{ height }} />
      )}
    </div>
  );
}
