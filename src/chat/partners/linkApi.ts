import { textOf } from '~/app/base/records/read';
import { getFromLink, orNone, postToLink, readRecord } from './linkService';

/** Undefined when the service says neither. */
type LinkStatus = 'activated' | 'not_activated' | undefined;

/** Whether the user has links: pages for clients, and a digital human who answers them. */
export const getLinkStatus = (): Promise<LinkStatus> =>
  orNone(
    getFromLink('/status', (data, reply): LinkStatus => {
      const { linkEnabled, linkStatus } = readRecord(data, reply);
      const status = textOf(linkStatus ?? data);
      if (linkEnabled === true || ['1', 'activated'].includes(status)) return 'activated';
      return linkEnabled === false || ['0', 'not_activated'].includes(status) ? 'not_activated' : undefined;
    }),
  );

export async function enableLink(): Promise<true> {
  await postToLink('/enable', {});
  return true;
}
