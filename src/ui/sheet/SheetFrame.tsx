import { type ReactNode, Suspense } from 'react';
import { translate } from '~/i18n/translate';
import { ErrorCatcher } from '~/ui/ErrorCatcher';
import { BottomSheet } from './BottomSheet';
import type { Framing } from './sheetBodies';
import type { SheetDescriptor } from './SheetDescriptor';
import { SheetHeading } from './SheetHeading';
import './SheetFrame.css';

export const SheetStatus = ({ text }: { text: string }) => (
  <p className="orvex-h5-sheet-status" role="status">
    {text}
  </p>
);

export const logContentFailure = (error: Error): void => console.error('H5 sheet content failed', error);

interface SheetFrameProps {
  visible: boolean;
  descriptor: SheetDescriptor;
  framing?: Framing;
  onClose: () => void;
  afterClose?: () => void;
  children: ReactNode;
}

const PANEL = 'orvex-h5-sheet-panel';
const CONTENT = 'orvex-h5-sheet-content';

/** The usual bottom sheet: a title with a close button, and a body that may fail on its own. */
export function SheetFrame({ descriptor, framing = {}, children, ...sheet }: SheetFrameProps) {
  const { type, data = {}, presentation } = descriptor;
  const title = descriptor.title || translate('sheet.details');
  const isLocked = framing.isLocked?.(data) ?? false;
  const layout = framing.layout?.(data);
  return (
    <BottomSheet
      {...sheet}
      title={title}
      isLocked={isLocked}
      over={framing.over}
      className="orvex-h5-sheet"
      panelClassName={`${PANEL} ${PANEL}--${presentation ?? 'tall'} ${PANEL}--${type}`}
    >
      <SheetHeading
        title={title}
        closeLabel={translate('sheet.close')}
        onClose={sheet.onClose}
        isLocked={isLocked}
        handleClassName="orvex-h5-sheet-handle"
        rowClassName="orvex-h5-sheet-header"
      />
      <div className={layout ? `${CONTENT} ${CONTENT}--${layout}` : CONTENT}>
        <ErrorCatcher
          key={type}
          onError={logContentFailure}
          fallback={() => <SheetStatus text={translate('sheet.failed')} />}
        >
          <Suspense fallback={<SheetStatus text={translate('sheet.loading')} />}>{children}</Suspense>
        </ErrorCatcher>
      </div>
    </BottomSheet>
  );
}
