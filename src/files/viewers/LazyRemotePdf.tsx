/*
 * Loads a PDF as a blob and draws it with a renderer that is fetched on demand. One attempt covers
 * both loading and drawing under a single time limit, and it ends in a ready document or in a
 * failure text that takes the document's place. Retrying starts a fresh attempt and aborts the old
 * one. Browsers too old for the renderer get no attempt at all, just a message and the ways to see
 * the file elsewhere.
 */
import { Suspense, useEffect, useState } from 'react';
import { readFile } from '~/app/net/readFile';
import { useAccountScope } from '~/app/net/useAccountScope';
import { ErrorCatcher } from '~/ui/ErrorCatcher';
import { lazyComponent } from '~/ui/lazyComponent';
import { RemoteViewerFrame, ViewerFailure } from './RemoteViewerFrame';
import { type RemoteViewerProps, useRemoteFile } from './useRemoteFile';

/** The renderer weighs more than the rest of the application, and few answers have such files. */
const PdfPages = lazyComponent(() => import('~/files/documents/PdfPages').then((m) => m.PdfPages));

const TIME_LIMIT_MS = 15_000;
/**
 * Bounds for both the scale that fits at first and the one the user sets through the frame.
 */
const LIMITS = [0.2, 2.5] as const;

const UNSUPPORTED =
  'PDF preview is not supported in the current environment. Please open externally or download the file.';
const TIMED_OUT = 'PDF preview timed out. Please open externally or download the file.';
const NOT_DRAWN = 'PDF render failed. Please open externally or download.';
const NOT_LOADED = '当前设备不支持在线预览 PDF，请下载或使用外部应用打开。';

/** The renderer's scripts can't even be read by older ones. */
function canDrawPdf(): boolean {
  // Chrome/109 is refused and Chrome/110 accepted. A user agent that names neither browser leaves
  // version undefined and is let through.
  const [, version] = /(?:Chrome|Chromium)\/(\d+)/.exec(navigator.userAgent) ?? [];
  return !version || Number(version) >= 110;
}

/** One try to show a file. Whatever comes of a try that is over reaches nobody. */
interface Attempt {
  file?: Blob;
  isReady?: boolean;
  failure?: string;
  finish: () => void;
  fail: (text: string) => void;
}

/**
 * Keeps the state of the current attempt. An empty address means that there is none, so neither a
 * request nor a timer starts.
 */
function useAttempt(address: string) {
  const { scope } = useAccountScope();
  const [count, setCount] = useState(0);
  const [attempt, setAttempt] = useState<Attempt>();

  useEffect(() => {
    setAttempt(undefined);
    if (!address) return undefined;
    const load = new AbortController();
    const update = (change: Partial<Attempt>) => {
      // The first change brings finish and fail along, and later ones keep them through `before`.
      // Once the signal is aborted, late results are dropped here, so an old attempt can't
      // overwrite a newer one.
      if (!load.signal.aborted) setAttempt((before) => ({ finish, fail, ...before, ...change }));
    };
    const fail = (failure: string) => {
      clearTimeout(timer);
      // Must come before the abort, or update would drop the failure as well. Clearing the file
      // takes the renderer off the page.
      update({ failure, file: undefined });
      load.abort();
    };
    // Ends the time limit but doesn't abort, so an error while drawing later pages can still reach
    // fail.
    const finish = () => {
      clearTimeout(timer);
      update({ isReady: true });
    };
    // The text is passed on to fail as its argument. The limit runs until the renderer reports
    // that it is ready, not just until the file has arrived.
    const timer = setTimeout(fail, TIME_LIMIT_MS, TIMED_OUT);
    // The renderer's code comes at the same time.
    PdfPages.preload();
    readFile(address, { signal: load.signal, failure: 'Load pdf failed: ' }).then(
      (file) => update({ file }),
      (error: Error) => fail(error.message || 'PDF preview request failed'),
    );
    // Runs on unmount, on a retry, and when the address or the account scope changes.
    return () => {
      clearTimeout(timer);
      load.abort();
    };
  }, [address, count, scope]);

  // A new count does nothing but run the effect again.
  return { attempt, retry: () => setCount(count + 1) };
}

/** Shows a PDF file of an answer. */
export function LazyRemotePdf(props: RemoteViewerProps) {
  const file = useRemoteFile(props, 'document.pdf');
  const isSupported = canDrawPdf();
  const { attempt, retry } = useAttempt(isSupported ? file.address : '');
  const [zoom, setZoom] = useState<{ of?: Blob; scale: number }>();
  const document = attempt?.file;
  // A zoom holds just for the blob it was set on. After a retry the blob is another one, so the
  // scale is undefined until the renderer reports its own.
  const scale = document && zoom?.of === document ? zoom?.scale : undefined;
  const failure = isSupported ? attempt?.failure : UNSUPPORTED;

  const fail = (text: string, onRetry?: () => void) => (
    <ViewerFailure
      title="PDF preview unavailable"
      text={text}
      onRetry={onRetry}
      file={props.showFileActions === false ? undefined : file}
    />
  );
  // The order matters: a missing address is reported before an unsupported browser, and a failure
  // replaces the renderer. An unsupported browser gets no retry, as another try would end the same
  // way. The catcher's key changes when the file arrives, so each document begins with a catcher
  // that has caught nothing.
  const draw = () => {
    if (!file.address) return <p className="remote-document__note">No file url</p>;
    if (failure) return fail(failure, isSupported ? retry : undefined);
    return (
      <ErrorCatcher
        key={document ? 'document' : 'none'}
        onError={(error) => console.warn('[LazyRemotePdf] pdf chunk load failed:', error)}
        fallback={() => fail(NOT_LOADED)}
      >
        {!attempt?.isReady && (
          <p className="remote-document__note" role="status">
            Loading...
          </p>
        )}
        <Suspense>
          {document && (
            <PdfPages
              file={document}
              scale={scale}
              onReady={(fitting) => {
                attempt.finish();
                // The fitting scale is clamped: 3.1 becomes 2.5, and 0.1 becomes 0.2.
                setZoom({ of: document, scale: Math.min(LIMITS[1], Math.max(LIMITS[0], fitting)) });
              }}
              onError={(error) => attempt.fail(error.message || NOT_DRAWN)}
            />
          )}
        </Suspense>
      </ErrorCatcher>
    );
  };
  return (
    <RemoteViewerFrame
      of={props}
      file={file}
      zoom={{ scale, limits: LIMITS, onScale: (next) => setZoom({ of: document, scale: next }) }}
    >
      {draw()}
    </RemoteViewerFrame>
  );
}
