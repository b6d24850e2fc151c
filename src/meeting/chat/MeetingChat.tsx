import type { ComponentProps } from 'react';
import { ExpertSheet } from '~/chat/embedded/ExpertSheet';
import { MeetingConversation } from '~/chat/embedded/meeting/MeetingConversation';

interface MeetingChatProps extends Omit<ComponentProps<typeof MeetingConversation>, 'mode' | 'isActive'> {
  visible: boolean;
  onClose: () => void;
}

/** The conversation about what a meeting screen shows, in the frame of all experts. */
export const MeetingChat = ({ visible, onClose, ...conversation }: MeetingChatProps) => (
  <ExpertSheet source="meeting" visible={visible} onClose={onClose}>
    <MeetingConversation {...conversation} mode="sheet" isActive={visible} />
  </ExpertSheet>
);
