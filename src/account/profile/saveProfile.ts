import type { AccountScope } from '~/app/net/accountScope';
import { runAccountScopedRequest } from '~/app/net/runAccountScopedRequest';
import { withTimeLimit } from '~/app/net/withTimeLimit';
import { uploadFeedbackImages } from '../service/feedbackApi';
import { updateUserProfile } from '../service/userApi';

/** The portrait's address. `scope` is whose it is. */
export const uploadPortrait = (file: File, scope: AccountScope): Promise<string> =>
  withTimeLimit(async (signal) => (await uploadFeedbackImages([file], { scope, signal }))[0]);

export const saveProfile = (patch: { name?: string; avatar?: string }, scope: AccountScope): Promise<void> =>
  withTimeLimit((signal) =>
    runAccountScopedRequest(() => updateUserProfile(patch, signal), { scope, write: true }),
  );
