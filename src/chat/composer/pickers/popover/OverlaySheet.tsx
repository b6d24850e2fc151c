/*
 * Frames a searchable list as a titled bottom sheet, and supplies the search field that goes with
 * it. The two parts are separate: the sheet draws its heading and then whatever children it gets,
 * so the caller places the field among them and holds the keyword.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { SearchField } from '~/ui/controls/SearchField';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { useKeyboardLift } from './useKeyboardLift';
import './OverlaySheet.css';
import './pickers.css';

interface OverlaySheetProps {
  /** What is chosen from; names the classes. */
  kind: 'skill' | 'expert';
  visible: boolean;
  title: string;
  onClose: () => void;
  children: ReactNode;
}

/** A tall sheet with a title, for a list that one searches. */
export function OverlaySheet({ kind, visible, title, onClose, children }: OverlaySheetProps) {
  const { t } = useTranslation();
  // Called while closed as well, since hooks may not be conditional; the flag alone starts and
  // stops the measuring of the keyboard.
  useKeyboardLift(visible);
  return (
    <BottomSheet
      title={title}
      className={`${kind}-overlay`}
      bodyClassName={`orvex-${kind}-select-popup-body`}
      panelClassName="overlay-sheet"
      visible={visible}
      onClose={onClose}
    >
      <SheetHeading title={title} closeLabel={t('sheet.close')} onClose={onClose} />
      {children}
    </BottomSheet>
  );
}

interface OverlaySearchProps {
  kind: OverlaySheetProps['kind'];
  label: string;
  keyword: string;
  setKeyword?: (keyword: string) => void;
}

/**
 * The field shows only the keyword it is given, so without setKeyword typed text goes nowhere.
 */
export const OverlaySearch = ({ kind, label, keyword, setKeyword }: OverlaySearchProps) => (
  <div className="composer-search">
    <SearchField
      className={`${kind}-overlay-search-input`}
      label={label}
      value={keyword}
      data-testid={`${kind}-dropdown-search`}
      onChange={(text) => setKeyword?.(text)}
    />
  </div>
);
