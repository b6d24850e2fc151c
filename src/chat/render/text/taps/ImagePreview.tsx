import { createPortal } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { primaryFileUrl } from '~/app/base/records/fileKinds';
import { FileShareButton } from '~/chat/share/file/FileShareButton';
import { IconButton } from '~/ui/controls/IconButton';
import { ModalPage } from '~/ui/layer/ModalPage';
import { useModal } from '~/ui/layer/useModal';
import { useAnswerPicture } from '../useAnswerPicture';
import { useImageZoom } from './useImageZoom';
import './ImagePreview.css';

interface ImagePreviewProps {
  url: string;
  fileName: string;
  itemContextId: string;
  onClose: () => void;
}

/** A picture over the whole screen, wherever the text stands that names it. */
export function ImagePreview({ url, fileName, itemContextId, onClose }: ImagePreviewProps) {
  const { t } = useTranslation();
  const address = primaryFileUrl(url);
  const { link } = useAnswerPicture(address, itemContextId);
  const { zoom, offset, canDrag, isDragging, drag, fit, zoomIn, zoomOut, showActualSize } = useImageZoom();
  const name = fileName || 'preview';
  const modal = useModal({ label: name, onClose });
  const stageClass = `enhanced-file-preview-image-stage${canDrag ? ' can-drag' : ''}${isDragging ? ' is-dragging' : ''}`;
  return createPortal(
    // What the text stands in may have taps of its own.
    <ModalPage
      {...modal}
      className="enhanced-file-preview-panel"
      onClick={(event) => event.stopPropagation()}
    >
      <div className="enhanced-file-preview-toolbar">
        <IconButton icon="back" label={t('sheet.close')} onClick={onClose} />
        <span className="enhanced-file-preview-toolbar-title">{name}</span>
        <FileShareButton url={address} fileName={fileName} itemContextId={itemContextId} />
        <div className="enhanced-file-preview-toolbar-scale">
          <button type="button" onClick={zoomOut}>
            -
          </button>
          <span className="enhanced-file-preview-toolbar-zoom">{Math.round(100 * zoom)}%</span>
          <button type="button" onClick={zoomIn}>
            +
          </button>
          <button type="button" onClick={showActualSize}>
            1:1
          </button>
        </div>
      </div>
      <div className={stageClass} {...drag}>
        <img
          className="enhanced-file-preview-image"
          src={link}
          alt={name}
          draggable={false}
          referrerPolicy="no-referrer"
          onLoad={fit}
          style={{ transform: `translate(${offset.x}px, ${offset.y}px) scale(${zoom})` }}
        />
      </div>
    </ModalPage>,
    document.body,
  );
}
