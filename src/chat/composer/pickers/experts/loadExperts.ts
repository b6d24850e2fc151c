import { getAccountScope, isAccountScopeReadable } from '~/app/net/accountScope';
import type { AppLanguage } from '~/i18n/normalizeLanguage';
import { type Expert, toExpert } from '~/chat/experts/expertRecords';
import { loadExpertConfigs } from '~/chat/experts/loadExpertConfigs';
import { pickMeetingExpert } from './meetingExpert';

/** The experts in the reader's language. The meeting chat's own one is kept on the way. */
export async function loadExperts(language: AppLanguage): Promise<Expert[]> {
  const scope = getAccountScope();
  const configs = await loadExpertConfigs();
  // It is kept under the name of the present user.
  if (isAccountScopeReadable(scope)) pickMeetingExpert(configs, language);
  return configs.map((config) => toExpert(config, language));
}
