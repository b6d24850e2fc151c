import { sendBase64ToNative } from './sendBase64ToNative';
import { hasHostMember, tellHost } from './zlobject';

/** What the host does with a picture, by the numbers that it knows. */
export const PICTURE_TARGETS = { wechat: '4', timeline: '5', save: '6' } as const;
export type PictureTarget = keyof typeof PICTURE_TARGETS;

/**
 * Hands a picture to the phone, to be kept or shared. "android" has it only once it calls `orvexsharePicture`, and may
 * then have to be told what for; "native" knows everything at once. "fallback" is no phone that takes pictures, "refused"
 * one that should have.
 */
export function handPictureToHost(
  url: string,
  target: PictureTarget = 'save',
): 'native' | 'android' | 'refused' | 'fallback' {
  if (!hasHostMember('shareImage')) return 'fallback';
  if (!/android/i.test(navigator.userAgent)) {
    const request = JSON.stringify({ type: PICTURE_TARGETS[target], url });
    return tellHost('shareImage', request) ? 'native' : 'refused';
  }
  if (!hasHostMember('initImageTransfer') || !hasHostMember('receiveImageChunk')) return 'fallback';
  return sendBase64ToNative(url) ? 'android' : 'refused';
}
