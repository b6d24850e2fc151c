import { useEffect } from 'react';

/** The style sheet leaves out the inset at the bottom while this attribute is set. */
const ATTRIBUTE = 'data-orvex-keyboard';
/** What covers less is a bar of the browser. */
const LEAST_KEYBOARD_PX = 100;

/** For screens with something to write in at the bottom: an open keyboard covers the edge that the inset is for. */
export function useKeyboardSafeArea(): void {
  useEffect(() => {
    const view = window.visualViewport;
    if (!view) return undefined;
    const update = () => {
      const covered = window.innerHeight - view.height - view.offsetTop;
      document.documentElement.toggleAttribute(ATTRIBUTE, covered > LEAST_KEYBOARD_PX);
    };
    update();
    view.addEventListener('resize', update);
    return () => {
      view.removeEventListener('resize', update);
      document.documentElement.removeAttribute(ATTRIBUTE);
    };
  }, []);
}
