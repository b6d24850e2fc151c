import * as device from './members/device';
import { downloadFile } from './members/downloadFile';
import { openCameraPicker, openDocumentPicker, openImagePicker } from './members/filePickers';
import { detectHost, getBridgeUserInfo, getSessionId, logout, refreshSession } from './members/hostIdentity';
import * as storage from './members/hostStorage';
import * as commands from './members/nativeCommand';
import * as log from './members/nativeLog';
import * as pages from './members/nativePages';
import * as customerContent from './members/preparedCustomerContent';
import * as quotes from './members/quotePush';
import { track } from './tracking/sendUserAction';
import { setPageTitle } from './page/setPageTitle';
import { createSettingsStore } from './settings/settingsStore';
import * as sharing from './members/sharing';
import { tabs } from './members/tabs';
import { askHost, tellHost } from './zlobject';

/** The page's chrome as the host draws it. What the values mean is between the screens and the host. */
const chrome = {
  setPageTitle,
  getTheme(): 'dark' | 'light' | 'unknown' {
    const skin = askHost('getskin');
    if (skin === undefined) return 'unknown';
    return skin === 'black' ? 'dark' : 'light';
  },
  getUpDownColorSetting: (): string => String(askHost('getUpDownColorSetting') ?? '0'),
  setChatCanSendMessage: (canSend: boolean): void =>
    void tellHost('setOrvexChatCanSendMessage', canSend ? '1' : '0'),
  showMask: (value: string): void => void tellHost('showMask', value),
  setShowMenuIcon: (value: string): void => void tellHost('setShowMenuIcon', value),
  setShowAccountIcon: (value: string): void => void tellHost('setShowAccountIcon', value),
  setShowAddIcon: (value: string): void => void tellHost('setShowAddIcon', value),
  setChatRoomShowBottom: (value: string): void => void tellHost('orvexChatroomShowBottom', value),
  setShowHistoryQAButton: (value: string): void => void tellHost('showHistoryQAButton', value),
};

/**
 * Everything the application asks of the native host. No member but the settings' writes ever throws: without the
 * host, or on one that lacks the member, each gives its absent value or does what a browser can.
 */
export function createHostAdapter() {
  const settings = createSettingsStore();
  return {
    settings,
    tabs,
    ...detectHost(),
    getBridgeUserInfo,
    getSessionId,
    refreshSession,
    logout,
    ...storage,
    ...commands,
    ...pages,
    ...chrome,
    getLanguage: () => settings.getSync('i18n.locale'),
    setLanguage: (language: string) => settings.setSync('i18n.locale', language),
    ...sharing,
    ...customerContent,
    openDocumentPicker,
    openImagePicker,
    openCameraPicker,
    track,
    downloadFile,
    ...quotes,
    unsubscribeHQ: quotes.unsubscribe,
    destroyHQSubscription: quotes.destroySubscription,
    ...device,
    ...log,
  };
}
