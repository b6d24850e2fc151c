import { SessionDrawer } from './SessionDrawer';

/** The page in the host's own drawer beside the assistant. */
export const NativeSessionDrawer = () => <SessionDrawer visible standalone />;
