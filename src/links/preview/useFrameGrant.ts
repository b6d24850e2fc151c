import { type RefObject, useEffect, useState } from 'react';
import { isPageVisible, subscribePageVisibility } from '~/app/host/page/pageVisibility';
import { watchNear } from '~/ui/whenNear';
import { createPreviewScheduler } from './createPreviewScheduler';

/** Each frame is a page of its own, with scripts that run. */
const PREVIEW_FRAME_LIMIT = 12;
const NEAR_PX = 320;

const previews = createPreviewScheduler(PREVIEW_FRAME_LIMIT);

/** From the middle of the screen. */
function distanceOf(element: Element): number {
  const { top, height } = element.getBoundingClientRect();
  return Math.abs(top + height / 2 - window.innerHeight / 2);
}

/** Whether a preview may have its frame: one in a long list only while it is among the nearest. */
export function useFrameGrant(box: RefObject<Element | null>, isListed: boolean): boolean {
  const [isGranted, setGranted] = useState(false);
  useEffect(() => {
    const element = box.current;
    if (!isListed || !element) return undefined;
    const preview = previews.register(setGranted);
    const priority = () => distanceOf(element);
    let isNear = false;
    const update = () =>
      preview.update({ eligible: isNear && isPageVisible(), priority, keepAlive: isPageVisible() });
    const unwatch = watchNear(element, NEAR_PX, (isNowNear) => {
      isNear = isNowNear;
      update();
    });
    const unsubscribe = subscribePageVisibility(update);
    return () => {
      unwatch();
      unsubscribe();
      preview.release();
      setGranted(false);
    };
  }, [box, isListed]);
  return isGranted || !isListed;
}
