import { useOpenPage } from '~/app/host/navigation/useOpenPage';
import { applySelection, type ComposerBounds } from '../modes/applySelection';
import type { AddSheetEnd, AddSheetSelection } from './AddSheetPanelsProps';

/** Applies what was chosen in the add sheet, and ends it. False: it isn't possible now. */
export function useAddSelection(bounds: ComposerBounds, onDone: (end: AddSheetEnd) => void) {
  const { openPage } = useOpenPage();
  return (selection: AddSheetSelection): boolean => {
    if (selection.kind === 'skill-market') {
      onDone('navigate');
      openPage('/skillSquare?tab=official', { independent: true });
      return true;
    }
    const isApplied = applySelection(selection, bounds);
    if (isApplied) onDone('done');
    return isApplied;
  };
}
