import { primaryFileUrl } from '~/app/base/records/fileKinds';
import { useAnswerPicture } from '../useAnswerPicture';
import { useImageZoom } from './useImageZoom';
import './ImagePreview.css';

interface ImagePreviewProps {
  url: string;
  fileName: string;
  itemContextId: string;
}

export function ImagePreview({ url, fileName, itemContextId }: ImagePreviewProps) {
  const { link } = useAnswerPicture(primaryFileUrl(url), itemContextId);
  const { zoom, offset, canDrag, isDragging, drag, fit, zoomIn, zoomOut, showActualSize } = useImageZoom();
  const name = fileName || 'preview';
  const stageClass = `enhanced-file-preview-image-stage${canDrag ? ' can-drag' : ''}${isDragging ? ' is-dragging' : ''}`;
  return (
    <>
      <div className="enhanced-file-preview-toolbar">
        <span className="enhanced-file-preview-toolbar-title">{name}</span>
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
    </>
  );
}
