import type { ReactNode } from 'react';
import { FileShareButton } from '~/chat/share/file/FileShareButton';
import { DocumentToolbar } from '~/chat/render/text/document/DocumentToolbar';
import { StatusPanel } from '~/ui/StatusPanel';
import './RemoteViewerFrame.css';
import type { RemoteViewerProps, useRemoteFile } from './useRemoteFile';

interface Zoom {
  /** Undefined until the document has told its size. */
  scale: number | undefined;
  limits: readonly [smallest: number, largest: number];
  onScale: (scale: number) => void;
}

interface RemoteViewerFrameProps {
  of: RemoteViewerProps;
  file: ReturnType<typeof useRemoteFile>;
  zoom: Zoom;
  children: ReactNode;
}

const ZOOM_STEP = 0.1;

/** The bar above a document, and the room for the document itself, which scrolls there. */
export function RemoteViewerFrame({ of, file, zoom, children }: RemoteViewerFrameProps) {
  const { url = '', showToolbar = true, showFileActions = true } = of;
  const { scale = 1, limits, onScale } = zoom;
  const zoomBy = (step: number) => () =>
    onScale(Math.min(limits[1], Math.max(limits[0], Math.round((scale + step) * 100) / 100)));
  return (
    <div className="remote-document">
      {showToolbar && (
        <DocumentToolbar
          title={file.name}
          scale={scale}
          onZoomIn={zoomBy(ZOOM_STEP)}
          onZoomOut={zoomBy(-ZOOM_STEP)}
          onResetZoom={() => onScale(1)}
          showDownload={showFileActions}
          onDownload={file.address ? file.download : undefined}
          shareSlot={
            showFileActions && (
              <FileShareButton url={url} fileName={file.name} itemContextId={file.contextId} />
            )
          }
        />
      )}
      <div className="remote-document__body">{children}</div>
    </div>
  );
}

interface ViewerFailureProps {
  title: string;
  text: string;
  labels?: { retry: string; open: string; download: string };
  /** Without it another try would end the same way. */
  onRetry?: () => void;
  /** Without it there is no other way to the file. */
  file?: ReturnType<typeof useRemoteFile>;
}

const ENGLISH = { retry: 'Retry', open: 'Open external', download: 'Download' };

/** Says why a file can't be shown here, and how else it can be had. */
export const ViewerFailure = ({ title, text, labels = ENGLISH, onRetry, file }: ViewerFailureProps) => (
  <StatusPanel
    role="alert"
    title={title}
    text={text}
    actions={[
      ...(onRetry ? [{ label: labels.retry, onClick: onRetry, primary: true }] : []),
      ...(file
        ? [
            { label: labels.open, onClick: file.open },
            { label: labels.download, onClick: file.download },
          ]
        : []),
    ]}
  />
);
