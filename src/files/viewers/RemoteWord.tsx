import { useEffect, useRef, useState } from 'react';
import { fileExtension } from '~/app/base/records/fileKinds';
import { readFile } from '~/app/net/readFile';
import { useAccountScope } from '~/app/net/useAccountScope';
import { officeViewerAddress } from './officeViewerAddress';
import { RemoteViewerFrame, ViewerFailure } from './RemoteViewerFrame';
import './RemoteWord.css';
import { type RemoteViewerProps, useRemoteFile } from './useRemoteFile';

const LIMITS = [0.2, 2.2] as const;
const TIME_LIMIT_MS = 15_000;
const TIMED_OUT = 'Online Word preview timeout. Please retry or open externally.';
const NOT_DRAWN = 'Docx preview failed. Please open externally or download.';
const NOT_SHOWN = 'Word preview failed. Please open externally or download.';

interface PartProps {
  address: string;
  scale: number;
  /** The document stands; one that has a size of its own says at which scale it fills the width. */
  onReady: (fittingScale?: number) => void;
  onError: (text: string) => void;
}

/** Drawn in the page itself. Without a zoom the lines are as wide as the screen, or nobody could read them. */
function WordPages({ address, scale, hasZoom, onReady, onError }: PartProps & { hasZoom: boolean }) {
  const view = useRef<HTMLDivElement>(null);
  const box = useRef<HTMLDivElement>(null);
  const report = useRef({ onReady, onError });
  useEffect(() => {
    report.current = { onReady, onError };
  });

  useEffect(() => {
    const load = new AbortController();
    const { signal } = load;
    const draw = async () => {
      // The renderer comes while the file does.
      const [file, { drawWordDocument }] = await Promise.all([
        readFile(address, { signal, failure: 'Load docx failed: ' }),
        import('~/files/documents/drawWordDocument'),
      ]);
      const page = signal.aborted
        ? null
        : await drawWordDocument(file, box.current!, { keepsPaper: hasZoom, signal });
      if (signal.aborted) return;
      const width = hasZoom && page ? page.scrollWidth : 0;
      report.current.onReady(width ? view.current!.clientWidth / width : undefined);
    };
    draw().catch((error: Error) => signal.aborted || report.current.onError(error.message || NOT_DRAWN));
    return () => load.abort();
  }, [address, hasZoom]);

  return (
    <div ref={view} className={`RemoteWord-localWrap${hasZoom ? '' : ' is-flowing'}`}>
      <div ref={box} className="RemoteWord-docxContainer" style={{ zoom: scale }} />
    </div>
  );
}

/** Old documents and presentations, in the online viewer's own page. */
function OnlineViewer({ address, scale, title, onReady, onError }: PartProps & { title: string }) {
  const isLoaded = useRef(false);
  const report = useRef(onError);
  useEffect(() => {
    report.current = onError;
  });
  useEffect(() => {
    const timer = setTimeout(() => isLoaded.current || report.current(TIMED_OUT), TIME_LIMIT_MS);
    return () => clearTimeout(timer);
  }, []);
  const size = `${100 / scale}%`;
  return (
    <div className="RemoteWord-viewerWrap">
      <iframe
        className="RemoteWord-viewer"
        title={title}
        src={address}
        sandbox="allow-scripts allow-same-origin allow-forms allow-popups"
        style={{ width: size, height: size, transform: `scale(${scale})` }}
        onLoad={() => {
          isLoaded.current = true;
          onReady();
        }}
        onError={() => onError(NOT_SHOWN)}
      />
    </div>
  );
}

type Status = { of: object; isReady?: boolean; failure?: string; scale?: number };

/** Shows a Word file of an answer, or a presentation. */
export function RemoteWord(props: RemoteViewerProps) {
  const file = useRemoteFile(props, 'document.docx');
  const { scope } = useAccountScope();
  const [attempt, setAttempt] = useState({});
  const isDrawnHere = ['.docx', '.docm'].includes(fileExtension(file.address));
  const address = isDrawnHere ? file.address : officeViewerAddress(file.address);
  const key = `${address} ${scope.epoch}`;
  const [status, setStatus] = useState<Status & { key?: string }>({ of: attempt });
  const current = status.of === attempt && status.key === key ? status : undefined;
  const { isReady, failure, scale = 1 } = current ?? {};
  const change = (next: Partial<Status>) => setStatus({ ...current, ...next, of: attempt, key });

  const part: PartProps = {
    address,
    scale,
    onReady: (fitting) =>
      change({ isReady: true, scale: fitting && Math.min(LIMITS[1], Math.max(LIMITS[0], fitting)) }),
    onError: (text) => change({ failure: text }),
  };
  const draw = () => {
    if (!address) return <p className="remote-document__note">No file url</p>;
    if (failure) {
      return (
        <ViewerFailure
          title="Word preview unavailable"
          text={failure}
          onRetry={() => setAttempt({})}
          file={file}
        />
      );
    }
    return (
      <>
        {!isReady && (
          <p className="remote-document__note" role="status">
            Loading...
          </p>
        )}
        {isDrawnHere ? (
          <WordPages key={key} {...part} hasZoom={props.showToolbar !== false} />
        ) : (
          <OnlineViewer key={key} {...part} title={file.name} />
        )}
      </>
    );
  };
  return (
    <RemoteViewerFrame
      of={props}
      file={file}
      zoom={{ scale, limits: LIMITS, onScale: (next) => change({ scale: next }) }}
    >
      {draw()}
    </RemoteViewerFrame>
  );
}
