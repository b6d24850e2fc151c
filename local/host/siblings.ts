import { assistantDrawer } from './assistantDrawer';
import { recorded } from './calls';
import { chatPage } from './heldPhone';
import { pageMembers, sayFromSheet, type SheetMessage, showSheet } from './layers';
import { askFolderName, type FolderRequest, type HandedOver, keepFiles, startUploads } from './library';
import { meetingSheet } from './meetingSheet';
import { workDrawer } from './workDrawer';
import { menuOrder } from './menuOrder';
import { answerPermissions } from './permissions';
import { pickPortrait } from './pickers';
import { goBack, settings } from './zlobject';

const nothing = () => undefined;

/** The HarmonyOS host's second object: each feature stands behind the name of its protocol. */
export const managedDocument = () =>
  recorded(
    {
      ...settings,
      getOrvexSettingsProtocol: () => 'harmony-json-v1',
      releaseOrvexSettings: nothing,
      hasPageBridge: () => true,
      getOrvexPageProtocol: () => 'harmony-json-v1',
      openStockDetail: () => false,
      ...pageMembers,
      hasMenuBridge: () => true,
      ...menuOrder,
      getOrvexTabProtocol: () => 'harmony-json-v1',
      orvexTabAction: () => true,
      getOrvexVisibilityProtocol: () => 'harmony-visibility-v1',
      getOrvexContainerVisible: () => true,
      getOrvexSafeAreaProtocol: () => 'harmony-native-safe-area-v1',
    },
    'managedDocument.',
  );

interface Message extends HandedOver, FolderRequest {
  action?: string;
  transferId?: string;
  permission?: string;
}

/** One name for much: sheets to show, a prompt for the chat, and marks that nobody sees here. */
function takeMessage(message: Message): void {
  if (message.action === 'composerAddPage') showSheet({ ...message, action: message.action });
  if (message.action === 'filesCreateFolder') askFolderName(message);
  if (message.action === 'startLibraryFileUploads') void startUploads(message.transferId ?? '');
  if (message.action === 'privacyPermissions') answerPermissions(message.permission);
  if (typeof message.prompt !== 'string') return;
  const chat = chatPage();
  Object.assign(chat, { __orvexRemakePayload: keepFiles(message) });
  chat.location.hash = `#/zoltGPT/true?remake=${Date.now()}`;
  pageMembers.closeOrvexPage();
}

/** A page that is the bottom one itself goes there on its own. */
function openAssistant({ path }: { path: string }): boolean {
  const chat = chatPage();
  if (chat === window) return false;
  chat.location.hash = `#${path}`;
  pageMembers.closeOrvexPage();
  return true;
}

/** The iOS host takes messages by name. */
export function messageHandlers() {
  const members = recorded(
    {
      orvexRemake: takeMessage,
      orvexComposerPage: (message: SheetMessage & { requestId?: string }) =>
        message.action === 'profileImage' ? void pickPortrait(message.requestId) : sayFromSheet(message),
      orvexCreativeShare: (message: object) =>
        showSheet({ ...message, action: '' }, '/native-creative-share-page'),
      orvexAssistantBack: goBack,
      orvexOpenAssistantTab: openAssistant,
      orvexAssistantDrawer: assistantDrawer,
      orvexWorkDrawer: workDrawer,
      orvexMeetingSheet: meetingSheet,
      orvexPageBackState: nothing,
    },
    'webkit.',
  );
  const handlers = Object.entries(members).map(([name, postMessage]) => [name, { postMessage }]);
  return { messageHandlers: Object.fromEntries(handlers) as Record<string, { postMessage: () => void }> };
}

/** The Android host's older bridge: one call for many methods. */
export const bridge = () => recorded({ call: nothing, hasNativeMethod: () => true }, 'dsBridge.');
