import { withTimeLimit } from '~/app/net/withTimeLimit';
import { createChatContext } from '../services/chatDataApi';

const TRIES = 2;

interface FilingOptions {
  /** Longer than this a silent service isn't waited for, however often it is asked. */
  limitMs: number;
  isWanted?: () => boolean;
}

/**
 * Gives a conversation its record on the service, which lists it from then on. Never rejects: nothing comes of it when
 * the service has failed twice.
 */
export const fileConversation = (
  record: Parameters<typeof createChatContext>[0],
  { limitMs, isWanted = () => true }: FilingOptions,
): Promise<{ id?: number | string } | undefined> =>
  withTimeLimit(async (signal) => {
    for (let tries = 0; tries < TRIES && isWanted() && !signal.aborted; tries += 1) {
      try {
        const { code, data } = await createChatContext(record, signal);
        if (Number(code) === 200) return { id: data?.id };
      } catch (error) {
        console.error('Conversation could not be registered', error);
      }
    }
    return undefined;
  }, limitMs);
