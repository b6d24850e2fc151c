import type { ReactNode } from 'react';
import { translate } from '~/i18n/translate';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetBody } from '~/ui/sheet/SheetBody';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import './GrowthSheet.css';

interface GrowthSheetProps {
  title: string;
  description?: string;
  visible: boolean;
  onClose: () => void;
  children: ReactNode;
}

/** The frame of what opens over the growth plan: as tall as its content, which scrolls when it is long. */
export const GrowthSheet = ({ title, description, visible, onClose, children }: GrowthSheetProps) => (
  <BottomSheet title={title} visible={visible} onClose={onClose} panelClassName="growth-sheet">
    <SheetHeading title={title} closeLabel={translate('sheet.close')} onClose={onClose} />
    <SheetBody description={description}>{children}</SheetBody>
  </BottomSheet>
);
