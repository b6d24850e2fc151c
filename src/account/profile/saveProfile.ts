import type { AccountScope } from '~/app/net/accountScope';
import { runAccountScopedRequest } from '~/app/net/runAccountScopedRequest';
import { withTimeLimit } from '~/app/net/withTimeLimit';
import { uploadFeedbackImages } from '../service/feedbackApi';
import { updateUserProfile } from '../service/userApi';

/** The user may not leave while it runs, so it has to end. */
const LIMIT_MS = 30_000;

/** The portrait's address. `scope` is whose it is. */
export const uploadPortrait = (file: File, scope: AccountScope): Promise<string> =>
  withTimeLimit(LIMIT_MS, async (signal) => (await uploadFeedbackImages([file], { scope, signal }))[0]);

export const saveProfile = (patch: { name?: string; avatar?: string }, scope: AccountScope): Promise<void> =>
  withTimeLimit(LIMIT_MS, (signal) =>
    runAccountScopedRequest(() => updateUserProfile(patch, signal), { scope, write: true }),
  );
