import { useEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { handPictureToHost, PICTURE_TARGETS, type PictureTarget } from '~/app/host/handPictureToHost';
import { isHostApp, shareImageByType } from '~/app/host/hostBridge';
import { saveAs } from '~/app/host/saveAs';
import { useShownInHost } from '~/app/host/useShownInHost';
import { ShareTargets } from '../controls/ShareTargets';
import { useModal } from '../layer/useModal';
import { showToast } from '../showToast';
import { SheetHeading } from '../sheet/SheetHeading';
import './SharePicturePreview.css';
import { useSharePictureHook } from './useSharePictureHook';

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
  const lastTarget = useRef<PictureTarget>('save');
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const modal = useModal({ label: t('shareTo'), onClose });
  useShownInHost('shareImageFullscreen');
  useEffect(() => () => clearTimeout(timer.current), []);

  const closeSoon = () => {
    clearTimeout(timer.current);
    timer.current = setTimeout(onClose, CLOSING_MS);
  };
  /** The preview stays, for another try. */
  const refuse = (target: PictureTarget) => {
    const words = t(target === 'save' ? 'RechargeContactSaveFailed' : 'shareCreateFail');
    void showToast(words, { icon: 'fail' });
  };
  useSharePictureHook(() => {
    const target = lastTarget.current;
    // Android has saved it by now; all else is still to be done with what the host has got.
    const isDone = (target === 'save' && isAndroid()) || shareImageByType(PICTURE_TARGETS[target]);
    if (!isDone) return refuse(target);
    if (target === 'save') onSaveSuccess();
    return closeSoon();
  }, isHostApp());

  const share = (target: PictureTarget) => {
    lastTarget.current = target;
    const way = handPictureToHost(url, target);
    if (way === 'native') closeSoon();
    if (way === 'refused') refuse(target);
    if (way !== 'fallback') return;
    if (target === 'save') {
      saveAs(url, `orvex-share-${Date.now()}.png`);
      onSaveSuccess();
    } else void showToast(t('SkillNativeShareUnavailable'), { icon: 'fail' });
    onClose();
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
          onSelect={share}
        />
      </div>
    </div>,
    document.body,
  );
}
