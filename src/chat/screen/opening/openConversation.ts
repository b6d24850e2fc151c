import { DEFAULT_BUSINESS_CODE } from '~/app/base/conversation/chatConstants';
import { wait } from '~/app/base/wait';
import { getAccountScope, isAccountScopeReadable } from '~/app/net/accountScope';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { findPersonalAssistant } from '~/chat/partners/personalAssistantApi';
import { hasPersonalAssistantsFlag } from '~/chat/partners/personalAssistantsPresence';
import { translate } from '~/i18n/translate';
import { markTaskRecordRead } from '~/tasks/data/markTaskRecordRead';
import { showToast } from '~/ui/showToast';
import { startCaseReveal } from '../reveal/startCaseReveal';
import { dropOpenedConversation } from '~/chat/session/dropOpenedConversation';
import { loadConversation } from '~/chat/stored/loadConversation';
import { takePendingCase } from './pendingCase';
import type { OpeningPage } from './useConversationOpening';

const SCHEDULED_ENTRIES = ['scheduledPush', 'scheduledNotification', 'scheduledRecord'];
/** Their addresses are opened again as they stand. */
const KEEPING_QUERY = ['scheduledPush', 'linkClient'];

/** How long a conversation waits to hear whose it is: those who have had no advisors will hardly have one now. */
const patienceMs = () => (hasPersonalAssistantsFlag() ? 10_000 : 3000);

/** Conversations with an advisor's digital human open as such, wherever the address came from. */
async function openAsTwin({ conversationId, changeQuery }: OpeningPage['place'], isOver: () => boolean) {
  const assistant = await findPersonalAssistant(null, conversationId);
  if (!assistant || isOver()) return false;
  changeQuery((query) => {
    query.set('digitalHuman', String(assistant.relationshipId));
    query.set('digitalHumanId', String(assistant.digitalHumanId));
  });
  return true;
}

/** Loads the conversation in the address and tidies the address up; false when another opening has taken over. */
export async function openConversation(latest: () => OpeningPage, isOver: () => boolean): Promise<boolean> {
  if (isOver()) return false;
  const { place, partner } = latest();
  const { person } = partner;
  const { conversationId, query, isWorkAgent, isClientRecord } = place;
  const scope = getAccountScope();
  const isCase = takePendingCase() === conversationId;
  const isPlain = !person && !isWorkAgent && !isClientRecord && !isCase;
  const isTwins = isPlain
    ? Promise.race([openAsTwin(place, isOver), wait(patienceMs()).then(() => false)])
    : undefined;
  const outcome = await loadConversation(conversationId, {
    personalAssistant: person,
    clientUserId: query.get('clientUserId')?.trim(),
    workAgent: isWorkAgent,
    deferQAList: isCase,
    isSuperseded: isTwins,
  });
  if (isOver() || (outcome.stale && (await isTwins))) return false;
  const from = query.get('from') ?? '';
  const dropOpened = () => latest().place.changeQuery(dropOpenedConversation);
  const tidyAddress = () => {
    if (!isWorkAgent && !KEEPING_QUERY.includes(from)) dropOpened();
  };
  if (outcome.stale) {
    // Another conversation has begun meanwhile, such as one with a prompt from the host: the page shows that one.
    tidyAddress();
    return true;
  }
  if (!outcome.success) {
    void showToast(translate('refreshFailed'), { icon: 'fail' });
    // Else the next tap on the same conversation would lead to the address that is there already.
    if (!isWorkAgent && !isClientRecord) dropOpened();
    return true;
  }
  if (isCase) startCaseReveal(outcome.result, conversationId);

  const source = query.get('source');
  const isScheduled = SCHEDULED_ENTRIES.includes(from);
  if (isScheduled && source && isAccountScopeReadable(scope)) {
    const businessCode = appStore.getState().a2a.qaContextInfo.businessCode ?? DEFAULT_BUSINESS_CODE;
    markTaskRecordRead({ source, contextId: conversationId, businessCode }).catch((error: unknown) =>
      console.error('mark scheduled task record read failed', error),
    );
  }
  const entry = { source: isScheduled ? from : '', contextId: conversationId };
  appStore.dispatch(a2aActions.setShareEntryMeta(entry));
  tidyAddress();
  return true;
}
