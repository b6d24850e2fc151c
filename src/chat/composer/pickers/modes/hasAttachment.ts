import type { ChatDoc } from '~/chat/engine/conversation/ChatAttachment';

/** The next question takes a file along. */
export const hasAttachment = ({ init, file, files }: ChatDoc): boolean =>
  !!init && (!!file || !!files?.length);
