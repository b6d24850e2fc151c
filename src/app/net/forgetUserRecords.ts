import { readHostData, saveHostData } from '~/app/host/hostData';

/**
 * Everything that this device keeps for single users, by how its keys begin, and whether a log-out takes it along. What
 * tells of a user goes; what only spares him a question that he has answered stays.
 */
const RECORDS = {
  orvex_user_profile: 'goes',
  orvex_user_personalisation: 'goes',
  orvex_user_deactivation_status: 'goes',
  orvex_virtual_agents: 'goes',
  /** What was typed and not sent yet. */
  orvex_typed_texts: 'goes',
  orvex_work_drafts: 'goes',
  'orvex_work_manual_draft:v1': 'goes',
  'orvex_work_completion_viewed:v1': 'goes',
  'orvex_work_role:v2': 'stays',
  orvex_newbie_task_done: 'stays',
  orvex_newbie_rewarded: 'stays',
  /** What may have been made though no answer came. */
  orvex_uncertain_wishes: 'goes',
  /** What was entered for a portfolio, until the service has all of it. */
  orvex_portfolio_begun: 'goes',
  'orvex-security-search': 'goes',
  'orvex:stock-reading': 'goes',
  /** The securities that were opened, by whomever. */
  'zoltai:stock-detail:catalog:v1': 'goes',
  'orvex-meeting-search:v1': 'goes',
  'meeting-search:popular:v1': 'goes',
  'orvex:meeting-expert:v5': 'goes',
  'orvex:meeting-prompt-context:v1': 'goes',
  'orvex:meeting-chat-session:v1': 'goes',
  'orvex:meeting-chat-session:v2': 'goes',
  /** Also the name of a database, which `forgetMeetings` deletes. */
  'orvex-meeting-recording': 'goes',
  'orvex-added-rounds': 'stays',
  'orvex-assets-chat': 'goes',
  'orvex-assets-chat-record': 'goes',
  'orvex-personal-assistants-present': 'goes',
  /** Somebody is about to connect an account of his elsewhere. */
  'orvex-connector-begun': 'goes',
  /** A whole conversation, on its way to another page of the phone. */
  'orvex:tools-market-assistant-handoff': 'goes',
  /** Which research reports were read: pages that the phone opens without the application write it. */
  's.orvex.example/visitedQelmList': 'goes',
} as const;

export type UserRecord = keyof typeof RECORDS;

const goes = (key: string) =>
  Object.entries(RECORDS).some(
    ([record, end]) => end === 'goes' && (key === record || key.startsWith(`${record}:`)),
  );

/** Those in which the page may keep something: some phones and readers allow it none. */
const pageStorages = (): Storage[] =>
  (['localStorage', 'sessionStorage'] as const).flatMap((name) => {
    try {
      return window[name] ?? [];
    } catch {
      return [];
    }
  });

/** For the log-out. Also what earlier users have left, and what older versions kept under another name of the same user. */
export function forgetUserRecords(identity: string): void {
  // Some lie in the phone's storage alone, which can't be listed.
  const unlisted = Object.keys(RECORDS).flatMap((record) => [record, `${record}:${identity}`]);
  const storages = pageStorages();
  const keys = [...storages.flatMap((storage) => Object.keys(storage)), ...unlisted];
  for (const key of keys.filter(goes)) {
    for (const storage of storages) storage.removeItem(key);
    if (readHostData({ key })) saveHostData({ key, value: '' });
  }
}
