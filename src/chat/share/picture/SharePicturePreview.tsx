import { useEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { isHostApp, shareImage, shareImageByType } from '~/app/host/hostBridge';
import { saveAs } from '~/app/host/saveAs';
import { sendBase64ToNative } from '~/files/transfer/sendBase64ToNative';
import { useModal } from '~/ui/layer/useModal';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { ShareTargets } from '../ShareTargets';
import { useShownInHost } from '../useShownInHost';
import './SharePicturePreview.css';
import { useSharePictureHook } from './useSharePictureHook';

/** What the host does with a picture, by the numbers that it knows. */
const SHARE_TYPES = { wechat: '4', timeline: '5', save: '6' } as const;
type ShareType = (typeof SHARE_TYPES)[keyof typeof SHARE_TYPES];

/** So long the reader sees that it has worked. */
const CLOSING_MS = 1000;

const isAndroid = () => /android/i.test(navigator.userAgent);

interface SharePicturePreviewProps {
  /** The picture's data. */
  url: string;
  onClose: () => void;
  onSaveSuccess: () => void;
}

/** A picture that is ready to leave: to a friend, to Moments, or onto the phone. */
export function SharePicturePreview({ url, onClose, onSaveSuccess }: SharePicturePreviewProps) {
  const { t } = useTranslation();
  const lastType = useRef<ShareType>(SHARE_TYPES.save);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const modal = useModal({ label: t('shareTo'), onClose });
  useShownInHost('shareImageFullscreen');
  useEffect(() => () => clearTimeout(timer.current), []);

  const closeSoon = () => {
    clearTimeout(timer.current);
    timer.current = setTimeout(onClose, CLOSING_MS);
  };
  useSharePictureHook(() => {
    const isSave = lastType.current === SHARE_TYPES.save;
    if (isSave) onSaveSuccess();
    // Android has saved it by now; all else is still to be done with what the host has got.
    if (!isSave || !isAndroid()) shareImageByType(lastType.current);
    closeSoon();
  }, isHostApp());

  const share = (type: ShareType) => {
    lastType.current = type;
    if (!isHostApp()) {
      if (type === SHARE_TYPES.save) {
        saveAs(url, `orvex-share-${Date.now()}.png`);
        onSaveSuccess();
      }
      onClose();
    } else if (isAndroid()) {
      sendBase64ToNative(url);
    } else {
      void shareImage({ imageData: JSON.stringify({ type, url }) });
      closeSoon();
    }
  };

  return createPortal(
    <div {...modal} className="share-picture-preview">
      <div className="share-picture-preview__picture">
        <img src={url} alt={t('shareContentLabel')} />
      </div>
      <div className="share-picture-preview__panel">
        <SheetHeading title={t('shareTo')} closeLabel={t('sheet.close')} onClose={onClose} />
        <ShareTargets
          targets={[
            { id: 'wechat', label: t('shareToFriend') },
            { id: 'timeline', label: t('shareToFriendCircle') },
            { id: 'save', label: t('savePicture') },
          ]}
          onSelect={(id) => share(SHARE_TYPES[id])}
        />
      </div>
    </div>,
    document.body,
  );
}
