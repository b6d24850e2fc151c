import type { ComponentType } from 'react';
import { lazyComponent } from '~/ui/lazyComponent';
import type { SheetAction } from './SheetDescriptor';

/** A body inside the usual frame gets the members of the descriptor's data, and this. */
export interface FramedBodyProps {
  onAction?: (action: SheetAction) => void;
}

/** A body that brings its own bottom sheet. */
export interface SheetBodyProps<Data = object> {
  data: Data;
  title?: string;
  visible: boolean;
  onClose: () => void;
  afterClose?: () => void;
  onAction: (action: SheetAction) => void;
}

/** What a sheet wants different from the usual frame; it may depend on the descriptor's data. */
export interface Framing<Data = object> {
  /** It also opens from full-screen previews, which lie above usual sheets. */
  over?: 'previews';
  /** It can't be closed now. */
  isLocked?(data: Data): boolean | undefined;
  /** "table" and "search" fill the frame and scroll by themselves; "search" and "actions" reach its edges. */
  layout?(data: Data): 'table' | 'search' | 'actions' | undefined;
}

type SheetBody =
  | { hasOwnFrame: false; Body: ComponentType<FramedBodyProps>; framing?: Framing }
  | { hasOwnFrame: true; Body: ComponentType<SheetBodyProps> };

/** What each type of sheet shows. Every area lists its own in sheets.ts. */
export type SheetBodies = Record<string, SheetBody>;

type Load<Props> = () => Promise<ComponentType<Props>>;

// Data and body agree by the sheet's type alone, since the descriptor may have come as JSON through the host.

export const inFrame = <Props extends object>(load: Load<Props>, framing?: Framing<Props>): SheetBody => ({
  hasOwnFrame: false,
  framing,
  Body: lazyComponent(load as unknown as Load<FramedBodyProps>),
});

export const ownFrame = <Data extends object>(load: Load<SheetBodyProps<Data>>): SheetBody => ({
  hasOwnFrame: true,
  Body: lazyComponent(load as unknown as Load<SheetBodyProps>),
});

const registered = new Map<string, SheetBody>();

export function registerSheetBodies(bodies: SheetBodies): void {
  for (const [type, body] of Object.entries(bodies)) registered.set(type, body);
}

export const findSheetBody = (type: string): SheetBody | undefined => registered.get(type);
