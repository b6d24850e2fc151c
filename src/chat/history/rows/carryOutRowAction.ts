import { trackChatAction } from '~/app/host/tracking/trackingAdapter';
import { ServiceError } from '~/app/net/callService';
import type { ApiEnvelope } from '~/app/base/records/apiEnvelope';
import { forgetOnDevice } from '~/chat/embedded/conversation/forgetOnDevice';
import { conversationChanges } from '~/chat/engine/filing/conversationChanges';
import { deleteChats, favoriteChat, renameChat } from '~/chat/engine/services/chatDataApi';
import { translate } from '~/i18n/translate';
import { hidePersonalAssistant, renamePersonalAssistant } from '~/markets/links/personalAssistantApi';
import { askForText } from '~/ui/askForText';
import { confirm } from '~/ui/confirm';
import { showToast } from '~/ui/showToast';
import { askInHostDialog } from './askInHostDialog';
import { hasDrawerHost } from '../drawerHost';
import type { SessionListItem } from './SessionListItem';

export type RowAction = 'favorite' | 'rename' | 'delete';

export interface ActionRow {
  item: SessionListItem;
  /** The row is a person, not a conversation. */
  personMode?: boolean;
  /** The page fills a drawer of the host's. */
  nativePersonDialog?: boolean;
  /** Hears of a dialog before it opens and after everything that came of it. */
  onPersonDialogChange?: (isOpen: boolean) => Promise<void>;
}

const PERSON_NAME_LENGTH = 30;
const TITLE_LENGTH = 200;

/** Of the row as it becomes: null when it goes, undefined when nothing has changed. */
type Outcome = SessionListItem | null | undefined;

async function accepted(reply: Promise<ApiEnvelope>): Promise<void> {
  const { code } = await reply;
  if (Number(code) !== 200) throw new ServiceError(code ?? 'refused');
}

/** The new name, "" for a confirmed deletion, or undefined for a no. */
async function ask(type: 'rename' | 'delete', { item, personMode }: ActionRow): Promise<string | undefined> {
  if (type === 'rename') {
    return askForText({
      title: translate(personMode ? 'rename' : 'renameConversation'),
      text: item.title ?? '',
      maxLength: personMode ? PERSON_NAME_LENGTH : TITLE_LENGTH,
      confirmText: translate('renameConversationDone'),
      isSelected: personMode || !!item.personalAssistant,
    });
  }
  const isConfirmed = await confirm({
    title: translate('delete'),
    content: translate(personMode ? 'deleteDigitalHumanConfirm' : 'deleteConfirm'),
    confirmText: translate('delete'),
    isDangerous: true,
  });
  return isConfirmed ? '' : undefined;
}

const named = (item: SessionListItem, name: string): SessionListItem => ({
  ...item,
  title: name || item.originalName,
  remarkName: name,
});

async function changePerson(
  type: 'rename' | 'delete',
  item: SessionListItem,
  name: string,
): Promise<Outcome> {
  if (type === 'delete') {
    await hidePersonalAssistant(item.relationshipId);
    return null;
  }
  if (name === item.title) return undefined;
  await renamePersonalAssistant(item.digitalHumanId, name);
  return named(item, name);
}

async function changeConversation(
  type: 'rename' | 'delete',
  item: SessionListItem,
  title: string,
): Promise<Outcome> {
  const { id, contextId } = item;
  if (item.personalAssistant) {
    void showToast(translate('digitalHumanConversationActionsPending'));
    return undefined;
  }
  if (type === 'delete') {
    await accepted(deleteChats({ idList: id ? [id] : [], contextId: contextId ? [contextId] : [] }));
    if (contextId) {
      conversationChanges.note(contextId, 'deleted');
      forgetOnDevice(contextId);
    }
    return null;
  }
  if (!title || title === item.title) return undefined;
  await accepted(renameChat({ id, contextId, title }));
  if (contextId) conversationChanges.note(contextId, 'renamed');
  return { ...item, title };
}

async function askAndChange(type: 'rename' | 'delete', row: ActionRow): Promise<Outcome> {
  const { item, personMode, nativePersonDialog, onPersonDialogChange } = row;
  await onPersonDialogChange?.(true);
  try {
    const isHosts = nativePersonDialog && !window.__orvexDrawerOverlaySupported && hasDrawerHost();
    const answer = await (isHosts
      ? askInHostDialog(type, item, personMode ? 'person' : 'conversation')
      : ask(type, row));
    if (answer === undefined) return undefined;
    const who = personMode ? 'person' : 'session';
    trackChatAction(type === 'rename' ? `${who}RenameConfirm` : `${who}DeleteConfirm`);
    if (!personMode) return await changeConversation(type, item, answer);
    // A host that asks about a person tells the service itself.
    if (isHosts) return type === 'rename' ? named(item, answer) : null;
    return await changePerson(type, item, answer);
  } finally {
    await onPersonDialogChange?.(false);
  }
}

/** Does what was chosen in a row's menu, and gives the row as it is afterwards. Rejects when the service refuses. */
export async function carryOutRowAction(action: RowAction, row: ActionRow): Promise<Outcome> {
  const { item, personMode } = row;
  if (action === 'favorite') {
    const favoriteFlag = !item.favoriteFlag;
    trackChatAction(favoriteFlag ? 'sessionFavorite' : 'sessionUnfavorite');
    await accepted(favoriteChat({ id: item.id, favoriteFlag }));
    return { ...item, favoriteFlag };
  }
  const who = personMode ? 'person' : 'session';
  trackChatAction(action === 'rename' ? `${who}Rename` : `${who}Delete`);
  return askAndChange(action, row);
}
