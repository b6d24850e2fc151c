import { askHost, hasHostMember, tellHost } from '../zlobject';

export interface DeviceInfo {
  manufacturer?: string;
  os?: string;
}

const text = (value: unknown): string => (value ? String(value) : '');

export const startRecord = (options: unknown): boolean => tellHost('startRecord', options);
export const stopRecord = (): boolean => tellHost('stopRecord');
/** Hosts that don't answer ask for the microphone themselves, so silence counts as granted. */
export const getRecordAuth = (): unknown => askHost('getRecordAuth') ?? true;

export const isSpeechRecognitionAvailable = (): boolean => hasHostMember('startSpeechRecognition');
export const startSpeechRecognition = (): boolean => tellHost('startSpeechRecognition');
/** The host still delivers its final result. */
export const stopSpeechRecognition = (): boolean => tellHost('stopSpeechRecognition');
export const cancelSpeechRecognition = (): boolean => tellHost('cancelSpeechRecognition');

export const vibrateShort = (options: { type: string } = { type: 'heavy' }): boolean =>
  tellHost('vibrateShort', JSON.stringify(options));

export function getDeviceInfo(): DeviceInfo {
  try {
    const answer = askHost('getDeviceInfo');
    const info = (typeof answer === 'string' ? JSON.parse(answer) : answer) as DeviceInfo | null | undefined;
    return info && typeof info === 'object' ? info : {};
  } catch {
    return {};
  }
}

export const getZLID = (): string => text(askHost('getZLID'));
export const getDeviceToken = (): string => text(askHost('getdevicetoken'));
export const getDeviceId = (): string => (hasHostMember('getZLID') ? getZLID() : getDeviceToken());

export const getPrivacyPermission = (): unknown => askHost('getPrivacyPermission');
/** Opens the host's own setting for this kind of permission. */
export const setPrivacyPermission = (kind: string): boolean => tellHost('setPrivacyPermission', kind);
