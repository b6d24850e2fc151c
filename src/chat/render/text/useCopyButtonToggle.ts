import { useEffect } from 'react';

const SHOWN = 'show-orvex-question-button-item';
const HIDE_MS = 500;

const buttonOf = (index: string) =>
  document.querySelector(`.orvex-question-button-item-${CSS.escape(index)}`);

/** A tap on a question's text shows its copy button; the next tap elsewhere hides it, late enough to be on the button. */
export function useCopyButtonToggle(): void {
  useEffect(() => {
    let shown: Element | null = null;
    let timer: ReturnType<typeof setTimeout>;
    const hide = () => {
      shown?.classList.remove(SHOWN);
      shown = null;
    };
    const toggle = ({ target }: MouseEvent) => {
      clearTimeout(timer);
      const text = target instanceof Element && target.closest<HTMLElement>('.show-copy-flag');
      if (!text) {
        timer = setTimeout(hide, HIDE_MS);
        return;
      }
      hide();
      shown = buttonOf(text.dataset.index ?? '');
      shown?.classList.add(SHOWN);
    };
    document.addEventListener('click', toggle, true);
    return () => {
      clearTimeout(timer);
      document.removeEventListener('click', toggle, true);
    };
  }, []);
}
