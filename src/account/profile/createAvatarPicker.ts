import { readDataUrl } from '~/app/base/records/readDataUrl';
import { openCameraPicker, openImagePicker } from '~/app/host/hostBridge';
import { hasHostMember } from '~/app/host/zlobject';
import { type AccountScope, getAccountScope, isAccountScopeReadable } from '~/app/net/accountScope';
import { readFile } from '~/app/net/readFile';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';
import { readPickedPicture } from './readPickedPicture';

const PICKERS = {
  image: { member: 'showFilterPicturesPicker', open: openImagePicker },
  camera: { member: 'showFilterPhotoPicker', open: openCameraPicker },
} as const;

export type PictureOrigin = keyof typeof PICKERS;

interface Request {
  scope: AccountScope;
  /** The phone's picker is open for it. */
  isNative: boolean;
}

const say = (key: string) => void showToast(translate(key), { icon: 'fail' });

/**
 * Lets the user choose one picture, with the phone's own picker or the browser's. `onBusy` tells whether one is on its way
 * here: a picker that is closed without a choice says nothing.
 */
export function createAvatarPicker(onBusy: (isBusy: boolean) => void) {
  /** The one that counts; a picture for an earlier one comes too late. */
  let request: Request | undefined;
  /** The phone may still hand over what it was asked for in another user's name. */
  let isNativeOff = false;
  /** Gets what an `img` can show; nobody after the end. */
  let onPicture: ((src: string) => void) | undefined;
  let input: HTMLInputElement | undefined;

  const isWanted = (one: Request) => !!onPicture && request === one && isAccountScopeReadable(one.scope);
  function end(one: Request): void {
    if (request !== one) return;
    request = undefined;
    onBusy(false);
  }

  async function take(one: Request, failure: string, read: () => Promise<string>): Promise<void> {
    one.isNative = false;
    onBusy(true);
    try {
      const src = await read();
      if (isWanted(one)) onPicture?.(src);
    } catch (error) {
      console.error(failure, error);
      if (isWanted(one)) say('MyProfileImageReadFailed');
    } finally {
      end(one);
    }
  }

  function hear(one: Request, payload: unknown): void {
    if (!isWanted(one)) return end(one);
    const picture = readPickedPicture(payload);
    switch (picture.state) {
      case 'picked':
        end(one);
        return onPicture?.(picture.src);
      case 'stored':
        return void take(one, 'handle avatar payload failed', async () =>
          readDataUrl(await readFile(picture.path)),
        );
      case 'failed':
        console.error('native avatar upload failed');
        say('MyProfileImageReadFailed');
        return end(one);
      case 'uploading':
        return onBusy(true);
      case 'waiting':
    }
  }

  function openInBrowser(one: Request, origin: PictureOrigin): void {
    one.isNative = false;
    input ??= document.createElement('input');
    input.type = 'file';
    input.accept = 'image/*';
    if (origin === 'camera') input.setAttribute('capture', 'environment');
    else input.removeAttribute('capture');
    // The same file may be chosen twice in a row.
    input.value = '';
    input.onchange = () => {
      const file = input?.files?.[0];
      if (file && isWanted(one)) void take(one, 'browser avatar picker failed', () => readDataUrl(file));
    };
    // Some phones open their chooser only for what is on the page.
    input.style.cssText = 'position:fixed;left:-10000px;width:1px;height:1px;opacity:0;pointer-events:none';
    input.tabIndex = -1;
    input.ariaHidden = 'true';
    document.body.append(input);
    input.click();
  }

  function open(origin: PictureOrigin, { preferSystemInput = false } = {}): boolean {
    if (request?.isNative && !isAccountScopeReadable(request.scope)) isNativeOff = true;
    const one: Request = { scope: getAccountScope(), isNative: true };
    if (!one.scope.readable) return false;
    request = one;
    const picker = PICKERS[origin];
    if (isNativeOff || preferSystemInput || !hasHostMember(picker.member)) {
      openInBrowser(one, origin);
      return true;
    }
    if (origin === 'image') console.log('openNativePicker-- image');
    // The picture itself comes by `uploadFiles`, later than the answer.
    picker.open({ filterType: 'image' }).catch((error: unknown) => {
      if (isWanted(one)) say('MyProfilePickerFailed');
      console.error(`${origin} picker failed`, error);
      end(one);
    });
    return true;
  }

  /** From now on the phone's reports come here, and go on to whoever had them before. Returns the way back. */
  function attach(listener: (src: string) => void): () => void {
    const former = window.uploadFiles;
    const handle = (payload?: unknown) => {
      if (onPicture === listener && request?.isNative) hear(request, payload);
      else former?.(payload);
    };
    window.uploadFiles = handle;
    onPicture = listener;
    return () => {
      onPicture = undefined;
      request = undefined;
      input?.remove();
      // Somebody may have laid a function over this one, and will call it still.
      if (window.uploadFiles === handle) window.uploadFiles = former;
    };
  }

  return { open, attach };
}
