import { Popup } from 'antd-mobile';
import { createContext, type CSSProperties, type ReactNode, Suspense, useContext } from 'react';
import { translate } from '~/i18n/translate';
import { ErrorCatcher } from '~/ui/ErrorCatcher';
import type { SheetDescriptor } from './SheetDescriptor';
import './SheetFrame.css';

/** How many sheets this one was opened from: each lies above the last. */
const SheetLevelContext = createContext(0);

interface FrameData {
  flag?: string;
  saving?: boolean;
  busy?: boolean;
  isDataSearchTool?: boolean;
}

/** What some types of sheet want different from the others. */
function frameOf({ type, data, presentation }: SheetDescriptor) {
  const { flag, saving, busy, isDataSearchTool }: FrameData = data ?? {};
  const content = {
    table: type === 'citation' && flag === 'Kesh',
    search: isDataSearchTool === true,
    actions: type === 'work-list-actions',
  };
  const panel = {
    compact: presentation === 'compact',
    [type]: type === 'conversation-share' || type === 'watchlist-edit',
  };
  return {
    // Opened from full-screen previews, which lie above usual sheets themselves.
    zIndex: type === 'file-share' || type === 'citation' ? 1600 : 1200,
    mask: type === 'image-share-actions' ? 'transparent' : 'rgba(0, 0, 0, 0.28)',
    isLocked: Boolean((type === 'watchlist-edit' && saving) || (type === 'chat-feedback' && busy)),
    panelClass: withModifiers('orvex-h5-sheet-panel', panel),
    contentClass: withModifiers('orvex-h5-sheet-content', content),
  };
}

const withModifiers = (block: string, modifiers: Record<string, boolean>): string =>
  [
    block,
    ...Object.keys(modifiers)
      .filter((name) => modifiers[name])
      .map((name) => `${block}--${name}`),
  ].join(' ');

export const SheetStatus = ({ text }: { text: string }) => (
  <p className="orvex-h5-sheet-status" role="status">
    {text}
  </p>
);

export const logContentFailure = (error: Error): void => console.error('H5 sheet content failed', error);

interface SheetFrameProps {
  visible: boolean;
  descriptor: SheetDescriptor;
  onClose: () => void;
  afterClose?: () => void;
  children: ReactNode;
}

/** The usual bottom sheet: a handle, a title with a close button, and a body that may fail on its own. */
export function SheetFrame({ visible, descriptor, onClose, afterClose, children }: SheetFrameProps) {
  const level = useContext(SheetLevelContext);
  const { zIndex, mask, isLocked, panelClass, contentClass } = frameOf(descriptor);
  const title = descriptor.title || translate('sheet.details');
  const close = isLocked ? undefined : onClose;
  return (
    <Popup
      className="composer-add-sheet orvex-h5-sheet"
      style={{ '--z-index': zIndex + 10 * level } as CSSProperties}
      visible={visible}
      maskStyle={{ background: mask }}
      onMaskClick={close}
      onClose={close}
      afterClose={afterClose}
      destroyOnClose
    >
      <SheetLevelContext value={level + 1}>
        <div className={panelClass} role="dialog" aria-modal="true" aria-label={title} aria-busy={isLocked}>
          <div className="orvex-h5-sheet-handle" />
          <header className="orvex-h5-sheet-header">
            <h2>{title}</h2>
            <button type="button" aria-label={translate('sheet.close')} disabled={isLocked} onClick={close}>
              ×
            </button>
          </header>
          <div className={contentClass}>
            <ErrorCatcher
              key={descriptor.type}
              onError={logContentFailure}
              fallback={() => <SheetStatus text={translate('sheet.failed')} />}
            >
              <Suspense fallback={<SheetStatus text={translate('sheet.loading')} />}>{children}</Suspense>
            </ErrorCatcher>
          </div>
        </div>
      </SheetLevelContext>
    </Popup>
  );
}
