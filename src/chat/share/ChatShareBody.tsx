import type { ComponentProps } from 'react';
import type { SheetBodyProps } from '~/ui/sheet/sheetBodies';
import { ChatShareSheet } from './ChatShareSheet';

type ChatShare = Pick<
  ComponentProps<typeof ChatShareSheet>,
  'title' | 'conversationTitle' | 'closeLabel' | 'options'
>;

/** The question where to share, for whoever knows the sheet by its type alone. */
export const ChatShareBody = ({
  data,
  visible,
  onClose,
  afterClose,
  onAction,
}: SheetBodyProps<ChatShare>) => (
  <ChatShareSheet
    {...data}
    visible={visible}
    onClose={onClose}
    afterClose={afterClose}
    onSelect={(payload) => onAction({ name: 'select', payload })}
  />
);
