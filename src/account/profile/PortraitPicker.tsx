import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { recordOf, textOf } from '~/app/base/records/read';
import { AvatarImage } from '~/ui/pictures/AvatarImage';
import { showToast } from '~/ui/showToast';
import { Spinner } from '~/ui/Spinner';
import { pressableWhen } from '~/ui/controls/pressableWhen';
import { AvatarCropper } from './AvatarCropper';
import { EditPencil } from './EditPencil';
import { useAvatarPicker } from './useAvatarPicker';
import './PortraitPicker.css';

declare global {
  interface Window {
    /** The host chooses pictures for the sheets that it shows in pages of their own. */
    __orvexProfileImagePickerSupported?: boolean;
  }
}

interface PortraitPickerProps {
  /** The picture that others see now. */
  address?: string;
  /** A chosen one, which waits to be saved. */
  file?: File;
  /** Its first letter stands where there is no picture. */
  name: string;
  /** The picture is on its way to the service. */
  isBusy?: boolean;
  disabled?: boolean;
  /** Set in a page of the host's own: by which it knows that page. */
  hostRequestId?: string;
  onCropped: (file: File) => void;
}

/** The host's answer to a request for a picture. */
function useHostPicture(requestId: string | undefined, onPicture: (src: string) => void) {
  const { t } = useTranslation();
  const hear = useEffectEvent((event: Event) => {
    const { requestId: answered, dataURL, error } = recordOf((event as CustomEvent<unknown>).detail);
    if (answered !== requestId) return;
    if (textOf(dataURL)) onPicture(textOf(dataURL));
    else if (error) void showToast(t('MyProfilePickerFailed'), { icon: 'fail' });
  });
  useEffect(() => {
    if (requestId === undefined) return undefined;
    const listen = (event: Event) => hear(event);
    window.addEventListener('orvex:profile-image-result', listen);
    return () => window.removeEventListener('orvex:profile-image-result', listen);
  }, [requestId]);

  const handler = window.webkit?.messageHandlers?.orvexComposerPage;
  const isOffered = requestId !== undefined && window.__orvexProfileImagePickerSupported;
  return isOffered && handler?.postMessage
    ? () => void handler.postMessage?.({ action: 'profileImage', requestId })
    : undefined;
}

/** Shows somebody's picture; a tap lets them choose another one and cut it. */
export function PortraitPicker({
  address,
  file,
  name,
  isBusy = false,
  disabled,
  hostRequestId,
  onCropped,
}: PortraitPickerProps) {
  const { t } = useTranslation();
  const [source, setSource] = useState('');
  const { openAlbum, isLoading } = useAvatarPicker({
    onImageSelected: setSource,
    preferSystemInput: hostRequestId !== undefined,
  });
  const askHost = useHostPicture(hostRequestId, setSource);
  const preview = useMemo(() => (file ? URL.createObjectURL(file) : ''), [file]);
  useEffect(() => () => URL.revokeObjectURL(preview), [preview]);

  const choose = () => {
    if (askHost) askHost();
    else openAlbum();
  };
  const picture = preview || address;
  return (
    <>
      <button
        type="button"
        className="profile-editor__avatar"
        {...pressableWhen(!disabled && !isBusy, choose)}
      >
        <span className="profile-editor__portrait">
          <AvatarImage key={picture} src={picture} name={name.trim().toUpperCase()} fallbackChar="N" />
          {isBusy || isLoading ? (
            <span className="profile-editor__portrait-cover">
              <Spinner />
            </span>
          ) : (
            <span className="profile-editor__pencil">
              <EditPencil />
            </span>
          )}
        </span>
        {t('MyProfileChangeAvatar')}
      </button>
      <AvatarCropper
        visible={!!source}
        imageSrc={source}
        onCancel={() => setSource('')}
        onCropComplete={(cropped) => {
          setSource('');
          onCropped(cropped);
        }}
      />
    </>
  );
}
