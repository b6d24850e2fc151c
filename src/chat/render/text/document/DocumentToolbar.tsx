import type { ReactNode } from 'react';
import { Icon } from '~/ui/icons/Icon';
import { pressableWhen } from '~/ui/controls/pressableWhen';
import './DocumentToolbar.css';

interface DocumentToolbarProps {
  title?: string;
  /** 1 is the document's own size. */
  scale?: number;
  onZoomIn?: () => void;
  onZoomOut?: () => void;
  onResetZoom?: () => void;
  onOpenExternal?: () => void;
  onDownload?: () => void;
  showOpen?: boolean;
  showDownload?: boolean;
  /** Comes first: the button that traces the document's sources. */
  citationSlot?: ReactNode;
  /** Comes last. */
  shareSlot?: ReactNode;
}

interface ToolProps {
  label: string;
  className?: string;
  onClick?: () => void;
  children: ReactNode;
}

const Tool = ({ label, className, onClick, children }: ToolProps) => (
  <button
    type="button"
    className={className}
    title={label}
    aria-label={label}
    {...pressableWhen(!!onClick, onClick)}
  >
    {children}
  </button>
);

/** Stands above every document viewer. Its few words are the same in every language. */
export function DocumentToolbar({
  title = '',
  scale = 1,
  onZoomIn,
  onZoomOut,
  onResetZoom,
  onOpenExternal,
  onDownload,
  showOpen = false,
  showDownload = true,
  citationSlot,
  shareSlot,
}: DocumentToolbarProps) {
  return (
    <div className="DocumentToolbar">
      <div className="DocumentToolbar-title" title={title}>
        {title || 'Document Preview'}
      </div>
      <div className="DocumentToolbar-actions">
        {citationSlot}
        {(onZoomIn || onZoomOut || onResetZoom) && (
          <>
            <button type="button" {...pressableWhen(!!onZoomOut, onZoomOut)}>
              -
            </button>
            <span className="DocumentToolbar-scale">{Math.round(scale * 100)}%</span>
            <button type="button" {...pressableWhen(!!onZoomIn, onZoomIn)}>
              +
            </button>
            <button type="button" {...pressableWhen(!!onResetZoom, onResetZoom)}>
              1:1
            </button>
          </>
        )}
        {showOpen && (
          <Tool label="Open" className="DocumentToolbar-iconBtn" onClick={onOpenExternal}>
            <Icon name="openOutside" size={18} />
          </Tool>
        )}
        {showDownload && (citationSlot || showOpen) && <span className="zolt-file-action-divider" />}
        {showDownload && (
          <Tool
            label="Download"
            className="DocumentToolbar-iconBtn DocumentToolbar-iconBtn--download"
            onClick={onDownload}
          >
            <Icon name="download" size={18} />
          </Tool>
        )}
        {shareSlot}
      </div>
    </div>
  );
}
