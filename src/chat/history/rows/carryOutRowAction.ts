import { trackChatAction } from '~/app/host/tracking/trackingAdapter';
import { ServiceError } from '~/app/net/callService';
import type { ApiEnvelope } from '~/app/base/records/apiEnvelope';
import { forgetOnDevice } from '~/chat/embedded/conversation/forgetOnDevice';
import { conversationChanges } from '~/chat/engine/filing/conversationChanges';
import { deleteChats, favoriteChat, renameChat } from '~/chat/engine/services/chatDataApi';
import { hidePersonalAssistant, renamePersonalAssistant } from '~/chat/partners/personalAssistantApi';
import { translate } from '~/i18n/translate';
import { askForText } from '~/ui/askForText';
import { confirm } from '~/ui/confirm';
import { failWhenLate } from '~/ui/load/failWhenLate';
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

/** Says why a row has stayed as it was. */
export function tellRowFailure(action: RowAction, { favoriteFlag }: SessionListItem, error: unknown): void {
  console.error('Row could not be changed', error);
  const favorite = favoriteFlag ? 'unfavoriteConversationFailed' : 'favoriteConversationFailed';
  void showToast(translate(action === 'favorite' ? favorite : 'refreshFailed'), { icon: 'fail' });
}

type Send = (answer: string) => Promise<Outcome>;

/** The dialog stays until the service has taken the new name. */
async function askForName({ item, personMode }: ActionRow, send: Send): Promise<Outcome> {
  let sent: Promise<Outcome> | undefined;
  let isOpen = true;
  await askForText({
    title: translate(personMode ? 'rename' : 'renameConversation'),
    text: item.title ?? '',
    maxLength: personMode ? PERSON_NAME_LENGTH : TITLE_LENGTH,
    confirmText: translate('renameConversationDone'),
    isSelected: personMode || !!item.personalAssistant,
    accepts: async (name) => {
      sent = send(name);
      try {
        await sent;
        return true;
      } catch (error) {
        if (isOpen) {
          sent = undefined;
          tellRowFailure('rename', item, error);
        }
        return false;
      }
    },
  });
  isOpen = false;
  // Whoever didn't wait hears of it, too.
  return sent;
}

async function askWhetherToDelete({ personMode }: ActionRow, send: Send): Promise<Outcome> {
  const isConfirmed = await confirm({
    title: translate('delete'),
    content: translate(personMode ? 'deleteDigitalHumanConfirm' : 'deleteConfirm'),
    confirmText: translate('delete'),
    isDangerous: true,
  });
  return isConfirmed ? send('') : undefined;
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
  const isHosts = nativePersonDialog && !window.__orvexDrawerOverlaySupported && hasDrawerHost();
  const send = async (answer: string): Promise<Outcome> => {
    const who = personMode ? 'person' : 'session';
    trackChatAction(type === 'rename' ? `${who}RenameConfirm` : `${who}DeleteConfirm`);
    if (!personMode) return failWhenLate(changeConversation(type, item, answer));
    // A host that asks about a person tells the service itself.
    if (isHosts) return type === 'rename' ? named(item, answer) : null;
    return failWhenLate(changePerson(type, item, answer));
  };
  await onPersonDialogChange?.(true);
  try {
    if (!isHosts) return await (type === 'rename' ? askForName : askWhetherToDelete)(row, send);
    const answer = await askInHostDialog(type, item, personMode ? 'person' : 'conversation');
    return answer === undefined ? undefined : await send(answer);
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
    await failWhenLate(accepted(favoriteChat({ id: item.id, favoriteFlag })));
    return { ...item, favoriteFlag };
  }
  const who = personMode ? 'person' : 'session';
  trackChatAction(action === 'rename' ? `${who}Rename` : `${who}Delete`);
  return askAndChange(action, row);
}
