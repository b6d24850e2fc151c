import { createContext, useContext, useLayoutEffect } from 'react';

interface SuggestionFrame {
  /** The text after the trigger is the keyword: the content needs no header. */
  isInline: boolean;
  setEmpty: (isEmpty: boolean) => void;
}

export const SuggestionContext = createContext<SuggestionFrame>({
  isInline: false,
  setEmpty: () => undefined,
});

/** Tells the popover around it whether there is anything to show. */
export function EmptyReporter({ empty }: { empty: boolean }): null {
  const { setEmpty } = useContext(SuggestionContext);
  useLayoutEffect(() => {
    setEmpty(empty);
    return () => setEmpty(false);
  }, [empty, setEmpty]);
  return null;
}
