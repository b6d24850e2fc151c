/*
 * Draws a picker's content in a portal and keeps it placed by the text box. The content reports
 * through `SuggestionContext` whether it is empty; that, the placement and the input method's
 * state decide whether the popover shows. While it does, the text box carries attributes that
 * point to it. A press outside or Escape only calls `onClose`: the owner has to take the component
 * away.
 */
import {
  type ReactNode,
  type RefObject,
  useEffect,
  useId,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { createPortal } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { announce } from '~/ui/announce';
import { SuggestionContext } from './EmptyReporter';
import { inputOfAnchor, type SuggestionAnchor } from './suggestionAnchor';
import { placeSuggestions, type SuggestionPlacement, watchPlacement } from './suggestionPlacement';
import './pickers.css';

interface InlineSuggestionsProps {
  anchorRef: RefObject<SuggestionAnchor | null>;
  onClose: (options: { restoreFocus: boolean }) => void;
  children: ReactNode;
}

/** Tells screen readers that the text box has something open. Returns the way back. */
function showExpanded(input: HTMLElement, popoverId: string): () => void {
  // Kept because the way back removes `role` along with the others, and a role that was there
  // before has to return.
  const role = input.getAttribute('role');
  // Plain text boxes have no such state.
  const open = {
    role: 'combobox',
    'aria-expanded': 'true',
    'aria-haspopup': 'dialog',
    'aria-controls': popoverId,
  };
  for (const [name, value] of Object.entries(open)) input.setAttribute(name, value);
  return () => {
    for (const name of Object.keys(open)) input.removeAttribute(name);
    if (role) input.setAttribute('role', role);
  };
}

/** Stands over the text box, which keeps the focus and the keyboard. */
export function InlineSuggestions({ anchorRef, onClose, children }: InlineSuggestionsProps) {
  const { t } = useTranslation();
  const popover = useRef<HTMLDivElement>(null);
  const [placement, setPlacement] = useState<SuggestionPlacement>();
  const [isEmpty, setEmpty] = useState(false);
  /** While an input method composes, no match yet means nothing. */
  const [isComposing, setIsComposing] = useState(false);
  // The same object for good, as a new one on each render would make the context's consumers
  // render again.
  const frame = useMemo(() => ({ isInline: true, setEmpty }), []);
  // Lets the listeners below call the latest `onClose` without being attached anew whenever it
  // changes.
  const close = useRef(onClose);
  useLayoutEffect(() => {
    close.current = onClose;
  });

  useLayoutEffect(() => {
    // Without an input the placement stays undefined, and nothing is drawn.
    const input = inputOfAnchor(anchorRef.current);
    if (!input) return undefined;
    const place = () => setPlacement(placeSuggestions(input));
    place();
    return watchPlacement(input, place);
  }, [anchorRef]);

  useEffect(() => {
    const input = inputOfAnchor(anchorRef.current);
    if (!input) return undefined;
    // The popover lies in the body, outside the input, so it needs a check of its own.
    const isOurs = (target: EventTarget | null) =>
      target instanceof Node && (input.contains(target) || !!popover.current?.contains(target));
    const handlePress = ({ target }: Event) => {
      if (!isOurs(target)) close.current({ restoreFocus: false });
    };
    const handleKey = (event: KeyboardEvent) => {
      // Escape pressed while the focus is elsewhere is left to others.
      if (event.key !== 'Escape' || !isOurs(document.activeElement)) return;
      event.preventDefault();
      // Stopped while capturing, before handlers further in can act on the same key.
      event.stopPropagation();
      // No focus is asked of the owner, since it is given back right here, unless the input has
      // left the document or is disabled.
      close.current({ restoreFocus: false });
      if (input.isConnected && !input.matches(':disabled, [aria-disabled="true"]'))
        input.focus({ preventScroll: true });
    };
    const start = () => setIsComposing(true);
    const end = () => setIsComposing(false);
    document.addEventListener('pointerdown', handlePress, true);
    document.addEventListener('keydown', handleKey, true);
    input.addEventListener('compositionstart', start);
    input.addEventListener('compositionend', end);
    return () => {
      document.removeEventListener('pointerdown', handlePress, true);
      document.removeEventListener('keydown', handleKey, true);
      input.removeEventListener('compositionstart', start);
      input.removeEventListener('compositionend', end);
    };
  }, [anchorRef]);

  // Runs again when `isEmpty` falls back to false, so matches that return after an empty list are
  // announced anew.
  useEffect(() => {
    if (!isEmpty) announce(t('composer.suggestions'));
  }, [isEmpty, t]);

  const id = useId();
  // With no matches the popover is merely hidden: its content stays mounted and can report matches
  // later. During composition it shows even when empty.
  const isShown = !!placement && (!isEmpty || isComposing);
  useEffect(() => {
    const input = inputOfAnchor(anchorRef.current);
    return input && isShown ? showExpanded(input, id) : undefined;
  }, [anchorRef, isShown, id]);

  if (!placement) return null;
  // Preventing the default of `mousedown` leaves the focus in the text box when a suggestion is
  // clicked.
  return createPortal(
    <div
      ref={popover}
      id={id}
      className="composer-suggestion-popover"
      role="region"
      aria-label="指令搜索结果"
      data-testid="composer-suggestion-popover"
      style={placement}
      hidden={!isShown}
      onMouseDown={(event) => event.preventDefault()}
    >
      <SuggestionContext value={frame}>{children}</SuggestionContext>
    </div>,
    document.body,
  );
}
