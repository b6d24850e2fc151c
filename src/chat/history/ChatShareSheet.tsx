import type { ReactNode } from 'react';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import './ChatShareSheet.css';

interface ShareOption {
  id: string;
  label: string;
}

interface ChatShareSheetProps {
  visible: boolean;
  title: string;
  conversationTitle: string;
  closeLabel: string;
  options: ShareOption[];
  onSelect: (id: string) => void;
  onClose: () => void;
  afterClose?: () => void;
}

/** Two bubbles, a lens, a picture. */
const PICTURES: Record<string, ReactNode> = {
  wechat: (
    <>
      <path d="M9.5 4C5.4 4 2.5 6.6 2.5 9.7c0 1.8 1 3.4 2.5 4.4l-.5 2 2.3-1.1c.9.3 1.8.4 2.7.4" />
      <path d="M15.5 9c3.3 0 6 2.2 6 5 0 1.5-.8 2.9-2.1 3.800l.4 1.7-2-1c-.7.2-1.5.3-2.3.3-3.3 0-6-2.1-6-4.800s2.7-5 6-5Z" />
    </>
  ),
  timeline: (
    <>
      <circle cx="12" cy="12" r="9" />
      <path d="M12 3v9M20.5 9 12 12M17.5 19 12 12M6.5 19 12 12M3.5 9 12 12" />
    </>
  ),
  image: (
    <>
      <rect x="3.5" y="4.5" width="17" height="15" rx="2" />
      <path d="m4 17 5-5 3.5 3.5 3-3 4.5 4.500M9 9h.01" />
    </>
  ),
};

/** Asks where a conversation is to be shared. */
export const ChatShareSheet = ({
  visible,
  title,
  conversationTitle,
  closeLabel,
  options,
  onSelect,
  onClose,
  afterClose,
}: ChatShareSheetProps) => (
  <BottomSheet
    title={title}
    className="orvex-chat-share-sheet"
    visible={visible}
    onClose={onClose}
    afterClose={afterClose}
  >
    <SheetHeading title={title} closeLabel={closeLabel} onClose={onClose} />
    <p className="orvex-chat-share-sheet__conversation">{conversationTitle}</p>
    <div className="orvex-chat-share-sheet__options">
      {options.map(({ id, label }) => (
        <button type="button" key={id} onClick={() => onSelect(id)}>
          <svg
            width="28"
            height="28"
            viewBox="0 0 24 24"
            fill="none"
            stroke="currentColor"
            strokeWidth="1.5"
            strokeLinecap="round"
            strokeLinejoin="round"
            aria-hidden="true"
          >
            {PICTURES[id]}
          </svg>
          {label}
        </button>
      ))}
    </div>
  </BottomSheet>
);
