import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { AddSheetEnd } from '../../pickers/addSheet/AddSheetPanelsProps';
import { notifyWorkComposerOverlay, watchWorkComposerOverlay } from '../../pickers/workComposerOverlay';
import type { TextStretch } from '../../tags/editor/TextFieldElement';
import type { QuestionField } from './useQuestionField';

declare global {
  interface Window {
    /** The host calls it when the user taps the mask over its own bars. */
    closeMaskByNative?: () => void;
  }
}

type AddSheetView = 'main' | 'mode';

/** The sheet that adds things to the question. It gives the caret back where it was. */
export function useAddSheet(field: QuestionField, box: { current: Element | null }) {
  const [state, setState] = useState<{ isOpen: boolean; view?: AddSheetView }>({ isOpen: false });
  const caret = useRef<TextStretch>(undefined);

  const dismiss = (end: AddSheetEnd | 'failed') => {
    // It stays there for its way out, unless it never came.
    setState(({ view }) => ({ isOpen: false, view: end === 'failed' ? undefined : view }));
    // Otherwise the keyboard would come up under a picker or another screen.
    if (caret.current && end !== 'pick' && end !== 'navigate') field.focus(caret.current);
    caret.current = undefined;
  };
  const close = useEffectEvent(() => {
    if (state.isOpen) dismiss('close');
  });
  useEffect(() => {
    const closeByHost = () => close();
    window.closeMaskByNative = closeByHost;
    const unwatch = watchWorkComposerOverlay(({ composer, kind }) => {
      if (kind === 'primary' && composer.contains(box.current)) close();
    });
    return () => {
      unwatch();
      if (window.closeMaskByNative === closeByHost) delete window.closeMaskByNative;
    };
  }, [box]);

  return {
    ...state,
    dismiss,
    /** Where the question was left; the sheet then doesn't go back there. */
    takeCaret(): TextStretch | undefined {
      const stretch = caret.current;
      caret.current = undefined;
      return stretch;
    },
    toggle(view: AddSheetView): void {
      if (state.isOpen) return dismiss('close');
      notifyWorkComposerOverlay(box.current, 'add');
      caret.current = field.selection();
      setState({ isOpen: true, view });
    },
  };
}

export type AddSheet = ReturnType<typeof useAddSheet>;
