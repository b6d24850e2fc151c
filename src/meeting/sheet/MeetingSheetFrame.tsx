import type { ReactNode } from 'react';
import { useModal } from '~/ui/layer/useModal';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import './MeetingSheetFrame.css';

interface MeetingSheetFrameProps {
  /** What a screen reader calls it. */
  title: string;
  className?: string;
  isBusy?: boolean;
  hosted: boolean;
  visible: boolean;
  onClose: () => void;
  afterClose: () => void;
  children: ReactNode;
}

type HostedPanelProps = Pick<
  MeetingSheetFrameProps,
  'title' | 'className' | 'isBusy' | 'onClose' | 'children'
>;

function HostedPanel({ title, className = '', isBusy, onClose, children }: HostedPanelProps) {
  const modal = useModal({ label: title, onClose });
  return (
    <div {...modal} className={`meeting-sheet ${className}`} aria-busy={isBusy}>
      {children}
    </div>
  );
}

/** Around a form of meetings: a sheet of the page, or nothing but the form where the phone has drawn the sheet. */
export function MeetingSheetFrame({
  hosted,
  className,
  visible,
  afterClose,
  ...panel
}: MeetingSheetFrameProps) {
  if (hosted) return <HostedPanel {...panel} className={className} />;
  return <BottomSheet {...panel} panelClassName={className} visible={visible} afterClose={afterClose} />;
}
