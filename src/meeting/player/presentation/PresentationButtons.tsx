import { useTranslation } from 'react-i18next';
import { IconButton } from '~/ui/controls/IconButton';
import type { VideoPresentation } from './useVideoPresentation';

/** Where else a film can be shown. */
export function PresentationButtons({ of: presentation }: { of: VideoPresentation }) {
  const { t } = useTranslation();
  const { hasFullscreen, hasPictureInPicture, isFullscreen, isPictureInPicture } = presentation;
  return (
    <>
      {hasPictureInPicture && (
        <IconButton
          icon="pictureInPicture"
          label={t(`meeting.playback.${isPictureInPicture ? 'exitPictureInPicture' : 'pictureInPicture'}`)}
          className={isPictureInPicture ? 'is-active' : ''}
          disabled={presentation.isPreparing}
          onClick={presentation.togglePictureInPicture}
        />
      )}
      {hasFullscreen && (
        <IconButton
          icon={isFullscreen ? 'collapse' : 'expand'}
          label={t(`meeting.playback.${isFullscreen ? 'exitFullscreen' : 'fullscreen'}`)}
          className={isFullscreen ? 'is-active' : ''}
          onClick={presentation.toggleFullscreen}
        />
      )}
    </>
  );
}
