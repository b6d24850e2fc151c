import { withTimeLimit } from '~/app/net/withTimeLimit';
import { saveTaskMappings } from '../services/chatDataApi';

/** Files a question under its conversation, before it is sent. Rejects when the service refuses or stays silent. */
export const fileQuestion = (
  record: Parameters<typeof saveTaskMappings>[0],
  { limitMs }: { limitMs: number },
): Promise<void> => withTimeLimit((signal) => saveTaskMappings(record, signal), limitMs);
