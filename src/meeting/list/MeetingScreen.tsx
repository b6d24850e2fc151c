import { useOwnerKey } from '~/app/net/useOwnerKey';
import { MeetingListPage } from './MeetingListPage';

/** Whatever one user has open is gone when another one signs in. */
export const MeetingScreen = () => <MeetingListPage key={useOwnerKey()} />;
