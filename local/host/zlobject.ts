import { localHost } from './calls';
import { chatPage } from './heldPhone';
import { openReport, pageMembers } from './layers';
import { menuOrder } from './menuOrder';
import { changePermission, permissions } from './permissions';
import { changeSession, page, readPhone, registerSettings, write } from './phone';
import { pickers } from './pickers';
import { showAskedNotice } from './showNotice';
import { wechatShare } from './wechatShare';

export type Platform = 'android' | 'ios' | 'harmony';

const nothing = () => undefined;
const soon = (task: () => void) => void setTimeout(task, 50);

/** Back is the page's own history. Before its first screen lies the page below it, the chat, or the start again. */
export function goBack(): void {
  if (page.__orvexFilesPreviewBack?.()) return;
  const { navigation } = window as unknown as { navigation?: { canGoBack: boolean } };
  if (navigation?.canGoBack === false) {
    if (!pageMembers.closeOrvexPage() && chatPage() === window) location.hash = '#/';
  } else history.back();
}

export const settings = {
  getOrvexSettings: (registration: string) => {
    registerSettings(registration);
    const { settings: values, settingsRevision: revision } = readPhone();
    const keys = Object.keys(values).map((key) => [
      key,
      { read: true, write: key !== 'appearance.effectiveTheme', hot: true },
    ]);
    return JSON.stringify({ ok: true, values, revision, capabilities: Object.fromEntries(keys) });
  },
  setOrvexSetting: (key: string, value: string) => {
    write('setting', key, value);
    return JSON.stringify({ ok: readPhone().settings[key] === value });
  },
};

function openWebPage({ url }: { url?: unknown }): void {
  const address = new URL(String(url), location.href);
  if (/^https?:$/.test(address.protocol)) window.open(address, '_blank', 'noopener');
}

/** The phone's number for its page of a research report. */
const REPORT_PAGE = '80000001';

function answerCommand(text: string, version: string): string | undefined {
  if (showAskedNotice(text)) return undefined;
  const { operate, data } = JSON.parse(text) as { operate: string; data?: Record<string, unknown> };
  if (operate === 'getsessionid') return readPhone().sessionId;
  if (operate === 'getuserinfo') return JSON.stringify({ ...readPhone().user, version });
  if (operate === 'refreshSession') void changeSession('refresh');
  if (operate === 'openurl') openWebPage(data ?? {});
  if (operate === 'pagejump' && data?.functionid === REPORT_PAGE) openReport(data.docId);
  return undefined;
}

/** A phone fetches the file by itself, with its own session. */
async function download(fileName: string, url: string): Promise<void> {
  const headers = { zoltsessionid: readPhone().sessionId };
  const file = await fetch(url, new URL(url, location.href).origin === location.origin ? { headers } : {});
  const link = document.createElement('a');
  link.href = URL.createObjectURL(await file.blob());
  link.download = fileName;
  link.click();
}

let awaitedChunks = 0;
const files = {
  initImageTransfer: (count: number) => void (awaitedChunks = Number(count)),
  receiveImageChunk: () => {
    awaitedChunks -= 1;
    if (awaitedChunks === 0) soon(() => page.orvexsharePicture?.('1'));
  },
  /** Type 6 keeps the picture that comes along; the page hears when that is done. */
  shareImage: (request: string) => {
    const { type, url } = JSON.parse(request) as { type?: unknown; url?: unknown };
    if (String(type) === '6' && url) soon(() => page.orvexsharePicture?.('1'));
  },
  ...pickers,
  downOrvexFile: download,
  pasteboard: (text: string) => void navigator.clipboard?.writeText(text).catch(() => undefined),
};

/** Keeps a picture, and tells the page under the id that came with it. */
function saveSupportPicture(requestId: string, picture: string): void {
  const status = picture.startsWith('data:image/png;base64,') ? 'saved' : 'failed';
  const detail = { requestId, status };
  soon(() => window.dispatchEvent(new CustomEvent('orvex:duzediv-support-qr-save', { detail })));
}

const speech = {
  startSpeechRecognition: () =>
    soon(() => page.capturedBySpeechRecognition?.(localHost.speech.slice(0, 4), '0')),
  stopSpeechRecognition: () => soon(() => page.capturedBySpeechRecognition?.(localHost.speech, '1')),
  cancelSpeechRecognition: nothing,
};

const device = (platform: Platform) => ({
  getDeviceInfo: () =>
    JSON.stringify(
      {
        android: { manufacturer: 'Xiaomi', os: 'android' },
        ios: { manufacturer: 'Apple', os: 'ios' },
        harmony: { manufacturer: 'HUAWEI', os: 'harmonyos' },
      }[platform],
    ),
  getZLID: () => 'local-device',
  getdevicetoken: () => 'local-device-token',
  getPrivacyPermission: () => JSON.stringify(permissions()),
  setPrivacyPermission: changePermission,
});

/** Calls that a phone answers outside the page, where nobody sees them here. */
const silent = `
  showMask setShowMenuIcon setShowAccountIcon setShowAddIcon setTabBarVisible setpagetitle
  orvexChatroomShowBottom showHistoryQAButton setOrvexChatCanSendMessage
  webSubscribe webUnsubscribe webSbuscribeDestroy webSpeedRequest webSpeedRequestDestroy
  startRecord stopRecord vibrateShort useraction logWeb writeLogToLocalWithContent sendLocalLog openHideSetting`;

let subscriptions = 0;

export function zlobjectMembers(platform: Platform, version: string, canHear: boolean) {
  const command = (text: string) => answerCommand(text, version);
  return {
    ...Object.fromEntries(
      silent
        .trim()
        .split(/\s+/)
        .map((name) => [name, nothing]),
    ),
    ...settings,
    ...files,
    ...device(platform),
    ...menuOrder,
    ...(canHear && speech),
    shellreq: command,
    shell_Req: command,
    getData: (namespace: string, key: string) => readPhone().storage[`${namespace}:${key}`] ?? '',
    saveData: (namespace: string, key: string, value: string) =>
      write('storage', `${namespace}:${key}`, value),
    refreshSession: () => void changeSession('refresh'),
    logout: () => void changeSession('logout'),
    getAppLanguage: () => readPhone().settings['i18n.locale'],
    localLanguage: () => readPhone().settings['i18n.locale'],
    setAppLanguage: (language: string) => {
      write('setting', 'i18n.locale', language);
      return language;
    },
    getskin: () => (readPhone().settings['appearance.effectiveTheme'] === 'dark' ? 'black' : 'white'),
    getUpDownColorSetting: () => readPhone().settings['appearance.upDownColor'],
    getRecordAuth: () => true,
    webSubscribeCreate: () => `subscription-${(subscriptions += 1)}`,
    // Refused, so that the application shows its own screens, which are what is tried out here.
    openStockDetail: () => false,
    ...wechatShare,
    ...pageMembers,
    ...(platform === 'android' && {
      getOrvexPageProtocol: () => 'android-json-v1',
      saveDuzedivSupportQr: saveSupportPicture,
    }),
    popvc: goBack,
  };
}
