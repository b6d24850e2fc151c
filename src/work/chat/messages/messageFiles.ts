import { listOf, recordsOf } from '~/app/base/records/read';
import { messageContent } from '../../data/records/messageRecords';
import type { GroupChatMessage, MessageFile } from '../../data/records/WorkRecords';

const nameOf = ({ url, name, file_id, id }: MessageFile) =>
  (url || name || file_id || id || '').replace(/^`|`$/g, '');

/** The files of a message, each once; services put them in several places. */
export function messageFiles(message: GroupChatMessage): MessageFile[] {
  const content = messageContent(message);
  const lists = [content.files, content.contentJson?.files, message.contentJson?.files, message.files];
  const files = new Map<string, MessageFile>();
  for (const file of recordsOf(lists.flatMap((list) => listOf(list) as MessageFile[]))) {
    const key = nameOf(file);
    if (key && !files.has(key)) files.set(key, file);
  }
  return [...files.values()];
}
