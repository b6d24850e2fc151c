import { Popup } from 'antd-mobile';
import {
  createContext,
  type CSSProperties,
  type ReactNode,
  useContext,
  useLayoutEffect,
  useState,
} from 'react';
import { useModal } from '../layer/useModal';
import './BottomSheet.css';

/** How many sheets this one was opened from: each lies above the last. */
const SheetLevelContext = createContext(0);

const layers = {
  page: 'var(--orvex-layer-sheet)',
  sheets: 'calc(var(--orvex-layer-sheet) + 200)',
  previews: 'calc(var(--orvex-layer-preview) + 100)',
};

interface PanelProps {
  /** What a screen reader calls the sheet. */
  title: string;
  visible: boolean;
  /** By a tap beside the sheet, Escape or the way back. */
  onClose: () => void;
  /** The sheet can't be closed now. */
  isLocked?: boolean;
  /** Something is under way in it. */
  isBusy?: boolean;
  panelClassName?: string;
  children: ReactNode;
}

export interface BottomSheetProps extends PanelProps {
  className?: string;
  bodyClassName?: string;
  /** A tap beside the sheet closes it, too. */
  closesBeside?: boolean;
  /** What the sheet has to lie above, besides the sheets that it was opened from. */
  over?: keyof typeof layers;
  /** In place of the layer that follows from that. */
  zIndex?: number;
  /** The host takes its tab bar away meanwhile. */
  coversTabBar?: boolean;
  afterClose?: () => void;
  /** What was in it is still there when it opens again. */
  keepsContent?: boolean;
}

const nothing = () => undefined;

function SheetPanel({
  title,
  visible,
  onClose,
  isLocked = false,
  isBusy = isLocked,
  panelClassName,
  children,
}: PanelProps) {
  // Kept content is drawn again one step after `visible`; only then can it take the focus.
  const [isDrawn, setIsDrawn] = useState(visible);
  useLayoutEffect(() => setIsDrawn(visible), [visible]);
  const isOpen = visible && isDrawn;
  const modal = useModal({ label: title, isOpen, onClose: isLocked ? nothing : onClose });
  return (
    <div {...modal} className={panelClassName} aria-busy={isBusy}>
      {children}
    </div>
  );
}

/** A sheet from below. Its content begins with a `SheetHeading`, or with a head of its own. */
export function BottomSheet({
  className = '',
  bodyClassName,
  closesBeside = true,
  over = 'page',
  zIndex,
  coversTabBar,
  afterClose,
  keepsContent = false,
  ...panel
}: BottomSheetProps) {
  const level = useContext(SheetLevelContext);
  const close = panel.isLocked ? undefined : panel.onClose;
  return (
    <Popup
      className={`composer-add-sheet ${className}`}
      bodyClassName={bodyClassName}
      style={{ '--z-index': zIndex ?? `calc(${layers[over]} + ${10 * level})` } as CSSProperties}
      data-covers-tab-bar={coversTabBar}
      visible={panel.visible}
      maskStyle={{ background: 'rgba(0, 0, 0, 0.28)' }}
      onMaskClick={closesBeside ? close : undefined}
      onClose={close}
      afterClose={afterClose}
      destroyOnClose={!keepsContent}
    >
      <SheetLevelContext value={level + 1}>
        <SheetPanel {...panel} />
      </SheetLevelContext>
    </Popup>
  );
}
