import { readHostData, saveHostData } from '~/app/host/hostData';
import { getAccountScope } from '~/app/net/accountScope';
import { forAccount } from '~/app/net/forAccount';
import { signedInUser } from '~/app/net/signedInUser';
import { userKey } from '~/app/net/userKey';
import type { AppLanguage } from '~/i18n/normalizeLanguage';
import { type Expert, type ExpertConfig, toExpert } from '~/chat/experts/expertRecords';
import { loadExpertConfigs } from '~/chat/experts/loadExpertConfigs';

/** The expert that the meeting chat talks to. */
type MeetingExpert = Pick<
  Expert,
  'agentId' | 'canonicalName' | 'name' | 'alias' | 'icon' | 'identity' | 'description' | 'capability'
>;

const CHINESE_NAME = '会议专家';

/** Nothing for users whom the host doesn't name: theirs isn't kept. */
function cacheKey(language: AppLanguage): string | undefined {
  const { epoch, readable } = getAccountScope();
  const user = signedInUser();
  if (!user || !readable) return undefined;
  return userKey('orvex:meeting-expert:v5', encodeURIComponent(user), String(epoch), language);
}

const isUsable = (expert: Partial<MeetingExpert> | null | undefined): expert is MeetingExpert =>
  !!expert?.canonicalName && !!expert.name;

/** The one seen last, for the first display. */
export function getCachedMeetingExpert(language: AppLanguage = 'zh-CN'): MeetingExpert | null {
  const key = cacheKey(language);
  if (!key) return null;
  try {
    const text = localStorage.getItem(key) || readHostData({ key });
    const { expert } = JSON.parse(text) as { expert?: Partial<MeetingExpert> };
    return isUsable(expert) ? expert : null;
  } catch {
    return null;
  }
}

function save(key: string, expert: MeetingExpert): void {
  const value = JSON.stringify({ expert });
  try {
    localStorage.setItem(key, value);
  } catch {
    // Full or forbidden: the host keeps it, too.
  }
  saveHostData({ key, value });
}

function isMeetingExpert(config: ExpertConfig, language: AppLanguage): boolean {
  const chineseName = config.displayFields?.zh_CN?.name?.trim();
  const name = toExpert(config, language).name.trim();
  return (
    chineseName === CHINESE_NAME ||
    name === CHINESE_NAME ||
    (!chineseName && name.toLowerCase() === 'meeting expert')
  );
}

/** Finds the meeting expert in the list and keeps it while the key is still that of the present user. */
export function pickMeetingExpert(
  configs: ExpertConfig[],
  language: AppLanguage = 'zh-CN',
  key = cacheKey(language),
): MeetingExpert | null {
  const config = configs.find((one) => isMeetingExpert(one, language));
  if (!config) return null;
  const { agentId, canonicalName, name, alias, icon, identity, description, capability } = toExpert(
    config,
    language,
  );
  const expert = { agentId, canonicalName, name, alias, icon, identity, description, capability };
  if (!isUsable(expert)) return null;
  if (key && key === cacheKey(language)) save(key, expert);
  return expert;
}

const experts = forAccount(
  async (language: AppLanguage) => {
    const key = cacheKey(language);
    return pickMeetingExpert(await loadExpertConfigs(), language, key);
  },
  { keeps: Boolean },
);

/** One request at a time for each user and language. */
export const loadMeetingExpert = async (language: AppLanguage = 'zh-CN'): Promise<MeetingExpert | null> =>
  getCachedMeetingExpert(language) ?? experts.get(language);
