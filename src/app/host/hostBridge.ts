/*
 * Holds the page's single host adapter and offers its most used members as plain functions, for
 * code that runs outside React components. Each function asks `getHostAdapter` at the time of the
 * call, so importing this module doesn't touch the host; the first call makes the adapter, and
 * later ones share it. The functions add no behaviour: arguments, results and absent values are
 * the adapter's. Their types are taken from `HostAdapter`, so a signature changed there is checked
 * here by the compiler.
 */
import { createHostAdapter } from './createHostAdapter';
import type { HostAdapter } from './HostAdapter';

/**
 * Undefined until the first call, and never reset: a host object that appears later doesn't lead
 * to a new adapter.
 */
let adapter: HostAdapter | undefined;

/** The page's one adapter. Made on the first call, since what it finds out about the host then is what counts. */
export function getHostAdapter(): HostAdapter {
  return (adapter ??= createHostAdapter());
}

// The members that screens use most, as plain functions.

export const isHostApp: HostAdapter['isHostApp'] = () => getHostAdapter().isHostApp();
/**
 * Null without a host or when the host fails, so callers have to check before reading the user.
 */
export const getBridgeUserInfo: HostAdapter['getBridgeUserInfo'] = () => getHostAdapter().getBridgeUserInfo();
export const getSessionId: HostAdapter['getSessionId'] = () => getHostAdapter().getSessionId();
export const refreshSession: HostAdapter['refreshSession'] = () => getHostAdapter().refreshSession();
export const logout: HostAdapter['logout'] = () => getHostAdapter().logout();
/**
 * Arguments are passed on as a list, so one that the caller left out is left out for the adapter
 * too.
 */
export const getStoredItem: HostAdapter['getStoredItem'] = (...args) =>
  getHostAdapter().getStoredItem(...args);
export const setStoredItem: HostAdapter['setStoredItem'] = (...args) =>
  getHostAdapter().setStoredItem(...args);
export const removeStoredItem: HostAdapter['removeStoredItem'] = (...args) =>
  getHostAdapter().removeStoredItem(...args);

/**
 * Takes an object or a text. False means that no host took the command.
 */
export const executeCommand: HostAdapter['executeCommand'] = (command) =>
  getHostAdapter().executeCommand(command);
export const openScheme: HostAdapter['openScheme'] = (command) => getHostAdapter().openScheme(command);
/**
 * In a plain browser this opens a new tab, and nothing at all for addresses such as `javascript:`.
 */
export const openUrl: HostAdapter['openUrl'] = (target) => getHostAdapter().openUrl(target);
export const pageJump: HostAdapter['pageJump'] = (data) => getHostAdapter().pageJump(data);
export const openOrvexPage: HostAdapter['openOrvexPage'] = (page) => getHostAdapter().openOrvexPage(page);
/**
 * Blank codes are dropped inside the adapter and the index is moved to match, so callers can pass
 * their list as it is.
 */
export const openStockDetail: HostAdapter['openStockDetail'] = (...args) =>
  getHostAdapter().openStockDetail(...args);
/**
 * Returns nothing, as do the three icon setters below: a caller can't learn whether the host has
 * the member.
 */
export const showMask: HostAdapter['showMask'] = (value) => getHostAdapter().showMask(value);
export const setShowMenuIcon: HostAdapter['setShowMenuIcon'] = (value) =>
  getHostAdapter().setShowMenuIcon(value);
export const setShowAccountIcon: HostAdapter['setShowAccountIcon'] = (value) =>
  getHostAdapter().setShowAccountIcon(value);
export const setShowAddIcon: HostAdapter['setShowAddIcon'] = (value) =>
  getHostAdapter().setShowAddIcon(value);

export const canShareImage: HostAdapter['canShareImage'] = () => getHostAdapter().canShareImage();
export const canShareContent: HostAdapter['canShareContent'] = () => getHostAdapter().canShareContent();
export const canSharePreparedCustomerContent: HostAdapter['canSharePreparedCustomerContent'] = () =>
  getHostAdapter().canSharePreparedCustomerContent();
export const shareImage: HostAdapter['shareImage'] = (options) => getHostAdapter().shareImage(options);
export const shareImageByType: HostAdapter['shareImageByType'] = (type) =>
  getHostAdapter().shareImageByType(type);
export const initImageTransfer: HostAdapter['initImageTransfer'] = (count) =>
  getHostAdapter().initImageTransfer(count);
export const receiveImageChunk: HostAdapter['receiveImageChunk'] = (...args) =>
  getHostAdapter().receiveImageChunk(...args);
export const shareContent: HostAdapter['shareContent'] = (...args) => getHostAdapter().shareContent(...args);
export const sharePreparedCustomerContent: HostAdapter['sharePreparedCustomerContent'] = (content) =>
  getHostAdapter().sharePreparedCustomerContent(content);

export const openDocumentPicker: HostAdapter['openDocumentPicker'] = (options) =>
  getHostAdapter().openDocumentPicker(options);
export const openImagePicker: HostAdapter['openImagePicker'] = (options) =>
  getHostAdapter().openImagePicker(options);
export const openCameraPicker: HostAdapter['openCameraPicker'] = (options) =>
  getHostAdapter().openCameraPicker(options);
export const downloadFile: HostAdapter['downloadFile'] = (file) => getHostAdapter().downloadFile(file);

export const subscribeHQ: HostAdapter['subscribeHQ'] = (...args) => getHostAdapter().subscribeHQ(...args);
/**
 * The adapter's name for `unsubscribe` of the quotes module.
 */
export const unsubscribeHQ: HostAdapter['unsubscribeHQ'] = (id) => getHostAdapter().unsubscribeHQ(id);

export const getPrivacyPermission: HostAdapter['getPrivacyPermission'] = () =>
  getHostAdapter().getPrivacyPermission();
export const setPrivacyPermission: HostAdapter['setPrivacyPermission'] = (kind) =>
  getHostAdapter().setPrivacyPermission(kind);
export const isSpeechRecognitionAvailable: HostAdapter['isSpeechRecognitionAvailable'] = () =>
  getHostAdapter().isSpeechRecognitionAvailable();
/**
 * An empty object without a host or when the host fails, so its fields may be missing.
 */
export const getDeviceInfo: HostAdapter['getDeviceInfo'] = () => getHostAdapter().getDeviceInfo();
export const sendLocalLog: HostAdapter['sendLocalLog'] = () => getHostAdapter().sendLocalLog();
