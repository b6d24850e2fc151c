import { type ReactNode, type RefObject, Suspense } from 'react';
import { lazyComponent } from '~/ui/lazyComponent';
import { InlineSuggestions } from './InlineSuggestions';
import type { SuggestionAnchor } from './suggestionAnchor';

export interface SuggestionFrameProps {
  visible?: boolean;
  /** `restoreFocus` false: the reader went elsewhere. */
  onClose: (options?: { restoreFocus?: boolean }) => void;
  /** Stands over the text box while one types on; else a sheet from below. */
  inline?: boolean;
  anchorRef?: RefObject<SuggestionAnchor | null>;
}

// With it comes the UI kit's popup, which the usual form doesn't need.
const PickerSheet = lazyComponent(() => import('./PickerSheet').then((m) => m.PickerSheet));

/** The frame that the pickers of skills, securities and experts share. */
export function ComposerSuggestionPopover({
  title,
  visible = false,
  onClose,
  inline = false,
  anchorRef,
  children,
}: SuggestionFrameProps & { title: string; children: ReactNode }) {
  if (inline) {
    return visible && anchorRef ? (
      <InlineSuggestions anchorRef={anchorRef} onClose={onClose}>
        {children}
      </InlineSuggestions>
    ) : null;
  }
  return (
    <Suspense>
      <PickerSheet title={title} visible={visible} onClose={onClose}>
        {children}
      </PickerSheet>
    </Suspense>
  );
}
