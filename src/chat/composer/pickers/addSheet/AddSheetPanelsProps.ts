import type { ReactNode } from 'react';
import type { ComposerBounds, ComposerSelection } from '../modes/applySelection';

/** Why the sheet goes: after "pick" and "navigate" the question box doesn't get the focus back. */
export type AddSheetEnd = 'close' | 'done' | 'pick' | 'navigate';

export type AddSheetSelection = ComposerSelection | { kind: 'skill-market'; tab: 'official' };

/** The composer stands on another page, in another web view. */
export interface RemoteComposer {
  hasHistory: boolean;
  hasAttachment: boolean;
  digitalHome: boolean;
  /** Every choice is that page's to apply. */
  select: (selection: AddSheetSelection) => void;
}

export interface AddSheetPanelsProps extends ComposerBounds {
  initialView?: 'main' | 'mode';
  /** Neither experts nor modes can be chosen. */
  hideModeToggle?: boolean;
  onDone: (end: AddSheetEnd) => void;
  /** Stands over the rows of the first view. */
  children: ReactNode;
}
