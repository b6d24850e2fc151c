import { listOf, recordOf } from '~/app/base/records/read';
import type { Meeting } from '../Meeting';

/** The presenter account under which resources of the network are published. */
export const NETWORK_RESOURCE_ANCHOR_ID = 18693;

/** Such a meeting can be read about, but neither heard nor seen. */
export const isRestrictedMeeting = ({
  isNetworkResource,
  anchors,
  permission,
}: Partial<Pick<Meeting, 'isNetworkResource' | 'anchors' | 'permission'>>): boolean =>
  isNetworkResource === true ||
  Number(recordOf(listOf(anchors)[0]).anchorId) === NETWORK_RESOURCE_ANCHOR_ID ||
  permission === 'denied';
