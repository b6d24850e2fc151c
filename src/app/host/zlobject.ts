/**
 * What the page and the native host say to each other. Every member is optional: hosts differ by system and
 * version. A feature that needs another member adds its line here and calls it through the functions below.
 */
interface HostArguments {
  shellreq: [command: string];
  shell_Req: [command: string];
  getData: [namespace: string, key: string];
  saveData: [namespace: string, key: string, value: string];
  refreshSession: [];
  logout: [];

  getOrvexSettings: [registrationId: string];
  setOrvexSetting: [key: string, value: string];
  getAppLanguage: [];
  localLanguage: [];
  setAppLanguage: [language: string];
  getskin: [];
  getUpDownColorSetting: [];

  setpagetitle: [title: string];
  /** JSON with `visible`. */
  setTabBarVisible: [state: string];
  showMask: [value: string];
  setShowMenuIcon: [value: string];
  setShowAccountIcon: [value: string];
  setShowAddIcon: [value: string];
  orvexChatroomShowBottom: [value: string];
  showHistoryQAButton: [value: string];
  setOrvexChatCanSendMessage: [flag: '1' | '0'];
  openStockDetail: [codes: string[], index: number];
  openOrvexPage: [page: string | object];
  getOrvexPageProtocol: [];
  isOrvexIndependentPage: [];
  closeOrvexPage: [];
  popvc: [];
  setOrvexOverlay: [report: string];

  shareImage: [payload: string];
  shareContent: [title: string, content: string, type: number, payload: string];
  sharePreparedCustomerContent: [content: string];
  initImageTransfer: [chunkCount: number];
  receiveImageChunk: [chunk: string, index: number];
  saveDuzedivSupportQr: [requestId: string, picture: string];
  pasteboard: [text: string];
  showFilterOpenFilePicker: [options: string];
  showFilterPicturesPicker: [options: string];
  showFilterPhotoPicker: [options: string];
  downOrvexFile: [fileName: string, url: string];

  webSubscribeCreate: [callbackName: string];
  webSubscribe: [id: string, zoltCodes: unknown, conditions: unknown];
  webUnsubscribe: [id: string];
  /** Spelt so by the host. */
  webSbuscribeDestroy: [id: string];
  webSpeedRequest: [hostArgument: unknown, request: string, callbackName: string];
  webSpeedRequestDestroy: [id: string];

  openMeetingVideo: [request: object];
  closeMeetingVideo: [request: { requestId: string }];

  startRecord: [options: unknown];
  stopRecord: [];
  getRecordAuth: [];
  startSpeechRecognition: [];
  stopSpeechRecognition: [];
  cancelSpeechRecognition: [];
  vibrateShort: [options: string];
  getDeviceInfo: [];
  getZLID: [];
  getdevicetoken: [];
  getPrivacyPermission: [];
  setPrivacyPermission: [kind: string];
  getOrvexMenuOrder: [nothing: ''];
  /** A JSON list of ids; "ok" once it is kept. */
  setOrvexMenuOrder: [order: string];
  /** Only in the host's builds for developers. */
  openHideSetting: [];
  useraction: [id: string, data: string];
  writeLogToLocalWithContent: [tag: string, line: string];
  logWeb: [tag: string, line: string];
  sendLocalLog: [];
}

/** The second object of HarmonyOS hosts. A group of members counts only while its protocol getter names it. */
interface ManagedDocumentArguments {
  hasPageBridge: [];
  getOrvexPageProtocol: [];
  openStockDetail: [codes: string[], index: number];
  openOrvexPage: [page: string];
  isOrvexIndependentPage: [];
  closeOrvexPage: [];
  hasEntryBridge: [];
  orvexShareRouteReady: [address: string];
  getOrvexSettingsProtocol: [];
  getOrvexSettings: [registrationId: string];
  setOrvexSetting: [key: string, value: string];
  releaseOrvexSettings: [registrationId: string];
  getOrvexTabProtocol: [];
  orvexTabAction: [action: string, payload: string];
  getOrvexVisibilityProtocol: [];
  getOrvexContainerVisible: [];
  getOrvexSafeAreaProtocol: [];
  hasMenuBridge: [];
  getOrvexMenuOrder: [nothing: ''];
  setOrvexMenuOrder: [order: string];
}

type Table<T> = { [K in keyof T]: unknown[] };
type Members<T extends Table<T>> = { [K in keyof T]?: (...args: T[K]) => unknown };

export type ZlObject = Members<HostArguments>;
export type ManagedDocument = Members<ManagedDocumentArguments>;

interface WebViewHandler {
  postMessage?: (message: unknown) => unknown;
}

declare global {
  interface Window {
    zlobject?: ZlObject;
    __orvexManagedDocument?: ManagedDocument;
    /** iOS: one handler for each single purpose. */
    webkit?: { messageHandlers?: Record<string, WebViewHandler | undefined> };
  }
}

export const hasHostMember = (name: keyof HostArguments): boolean =>
  typeof window.zlobject?.[name] === 'function';

/** The host's answer; nothing when it lacks the member or the call fails. */
export function askHost<K extends keyof HostArguments>(name: K, ...args: HostArguments[K]): unknown {
  try {
    return callMember<HostArguments, K>(window.zlobject, name, args);
  } catch {
    return undefined;
  }
}

/** Whether the host has the member and took the call; its answer doesn't matter. */
export function tellHost<K extends keyof HostArguments>(name: K, ...args: HostArguments[K]): boolean {
  if (!hasHostMember(name)) return false;
  try {
    callMember<HostArguments, K>(window.zlobject, name, args);
    return true;
  } catch {
    return false;
  }
}

/** Like `askHost`, for the managed document. */
export function askManagedDocument<K extends keyof ManagedDocumentArguments>(
  name: K,
  ...args: ManagedDocumentArguments[K]
): unknown {
  try {
    return callMember<ManagedDocumentArguments, K>(window.__orvexManagedDocument, name, args);
  } catch {
    return undefined;
  }
}

/** Native objects insist on being called as methods, so the member is never taken off its object. */
function callMember<T extends Table<T>, K extends keyof T>(
  target: Members<T> | undefined,
  name: K,
  args: T[K],
): unknown {
  return target?.[name]?.(...args);
}

/** Asks the terminal on a desktop; "" when the page isn't in one, or it fails. */
export function requestCmd(command: string): unknown {
  try {
    const { external } = window as { external?: { ClientFunc?: (command: string) => string } };
    return JSON.parse(external?.ClientFunc?.(command) ?? '');
  } catch {
    return '';
  }
}
