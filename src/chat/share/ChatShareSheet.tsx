import type { ReactNode } from 'react';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import './ChatShareSheet.css';
import { type ShareTarget, ShareTargets } from '~/ui/controls/ShareTargets';

interface ChatShareSheetProps {
  visible?: boolean;
  title: string;
  conversationTitle: string;
  closeLabel: string;
  options: ShareTarget[];
  disabled?: boolean;
  onSelect: (id: string) => void;
  onClose: () => void;
  afterClose?: () => void;
  /** Beside the title of the conversation. */
  children?: ReactNode;
}

/** Asks where a conversation is to be shared. */
export const ChatShareSheet = ({
  visible = true,
  title,
  conversationTitle,
  closeLabel,
  options,
  disabled,
  onSelect,
  onClose,
  afterClose,
  children,
}: ChatShareSheetProps) => (
  <BottomSheet
    title={title}
    className="orvex-chat-share-sheet"
    visible={visible}
    onClose={onClose}
    afterClose={afterClose}
  >
    <SheetHeading title={title} closeLabel={closeLabel} onClose={onClose} />
    <div className="orvex-chat-share-sheet__conversation">
      <p>{conversationTitle}</p>
      {children}
    </div>
    <ShareTargets targets={options} disabled={disabled} onSelect={onSelect} />
  </BottomSheet>
);
