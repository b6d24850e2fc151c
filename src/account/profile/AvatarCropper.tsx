import { type PointerEvent, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { showToast } from '~/ui/showToast';
import { AVATAR_CROP_FRAME_SIZE, cropAvatarImage, type CropPlace, fitPlace } from './cropAvatarImage';
import { loadImageElement } from './pictureFile';
import './AvatarCropper.css';

interface AvatarCropperProps {
  visible: boolean;
  /** The picture to crop. */
  imageSrc: string;
  onCropComplete: (file: File) => void;
  onCancel: () => void;
}

const MAX_ZOOM = 3;
const CENTRE: CropPlace = { x: 0, y: 0, zoom: 1 };
/** As sharp as the frame can show it at its largest. */
const PREVIEW_SIDE = AVATAR_CROP_FRAME_SIZE * MAX_ZOOM;

/** Photos have ten times the pixels that the frame shows, and each would be drawn again for each move of the finger. */
function drawSmaller(canvas: HTMLCanvasElement | null, image: HTMLImageElement): void {
  if (!canvas) return;
  const { naturalWidth: width, naturalHeight: height } = image;
  const shrink = Math.min(1, PREVIEW_SIDE / Math.min(width, height));
  canvas.width = Math.round(width * shrink);
  canvas.height = Math.round(height * shrink);
  canvas.getContext('2d')?.drawImage(image, 0, 0, canvas.width, canvas.height);
}

function Cropper({ imageSrc, onCropComplete, onCancel }: Omit<AvatarCropperProps, 'visible'>) {
  const { t } = useTranslation();
  const canvas = useRef<HTMLCanvasElement>(null);
  const [image, setImage] = useState<HTMLImageElement>();
  const [place, setPlace] = useState(CENTRE);
  const drag = useRef<{ id: number; x: number; y: number }>(null);
  const [isDragging, setDragging] = useState(false);

  const giveUp = useEffectEvent(() => {
    void showToast(t('MyProfileImageReadFailed'), { icon: 'fail' });
    onCancel();
  });
  useEffect(() => {
    let isWanted = true;
    loadImageElement(imageSrc).then(
      (loaded) => {
        if (!isWanted) return;
        drawSmaller(canvas.current, loaded);
        setImage(loaded);
      },
      () => isWanted && giveUp(),
    );
    return () => {
      isWanted = false;
    };
  }, [imageSrc]);

  const { naturalWidth: width = 0, naturalHeight: height = 0 } = image ?? {};
  const fitted = fitPlace({ width, height }, place);
  /** CSS pixels for each of the picture's, before it is enlarged. */
  const base = fitted.scale / fitted.zoom;

  const begin = (event: PointerEvent<HTMLDivElement>) => {
    if (!image || drag.current) return;
    event.preventDefault();
    event.currentTarget.setPointerCapture(event.pointerId);
    drag.current = { id: event.pointerId, x: fitted.x - event.clientX, y: fitted.y - event.clientY };
    setDragging(true);
  };
  const move = ({ pointerId, clientX, clientY }: PointerEvent) => {
    const from = drag.current;
    if (from?.id !== pointerId) return;
    setPlace(({ zoom }) => fitPlace({ width, height }, { x: from.x + clientX, y: from.y + clientY, zoom }));
  };
  const end = ({ pointerId }: PointerEvent) => {
    if (drag.current?.id !== pointerId) return;
    drag.current = null;
    setDragging(false);
  };
  const crop = () => {
    if (!image) return;
    cropAvatarImage(image, place).then(onCropComplete, () =>
      showToast(t('MyProfileImageReadFailed'), { icon: 'fail' }),
    );
  };

  return (
    <div className="my-account__cropper">
      <div
        className={`my-account__cropper-frame${isDragging ? ' is-dragging' : ''}`}
        style={{ width: AVATAR_CROP_FRAME_SIZE, height: AVATAR_CROP_FRAME_SIZE }}
        onPointerDown={begin}
        onPointerMove={move}
        onPointerUp={end}
        onPointerCancel={end}
        onLostPointerCapture={end}
      >
        <canvas
          ref={canvas}
          style={
            image && {
              width: width * base,
              height: height * base,
              transform: `translate(-50%, -50%) translate(${fitted.x}px, ${fitted.y}px) scale(${fitted.zoom})`,
            }
          }
        />
      </div>
      <label className="my-account__cropper-zoom">
        {t('MyAccountAvatarZoom')}
        <input
          type="range"
          min="1"
          max={MAX_ZOOM}
          step="0.1"
          value={place.zoom}
          onChange={({ target }) => setPlace((before) => ({ ...before, zoom: Number(target.value) }))}
        />
      </label>
      <div className="my-account__cropper-actions">
        <Button onClick={onCancel}>{t('MyAccountAvatarCancel')}</Button>
        <Button kind="filled" disabled={!image} onClick={crop}>
          {t('MyAccountAvatarConfirm')}
        </Button>
      </div>
    </div>
  );
}

/** Cuts a square out of a picture: one moves and enlarges it behind a frame. */
export function AvatarCropper({ visible, imageSrc, ...cropper }: AvatarCropperProps) {
  const { t } = useTranslation();
  // It keeps its picture on the way out.
  const [shown, setShown] = useState(imageSrc);
  if (imageSrc && imageSrc !== shown) setShown(imageSrc);
  const title = t('MyAccountEditAvatarTitle');
  return (
    <BottomSheet title={title} visible={visible} onClose={cropper.onCancel}>
      <SheetHeading title={title} onClose={cropper.onCancel} />
      <Cropper key={shown} {...cropper} imageSrc={shown} />
    </BottomSheet>
  );
}
