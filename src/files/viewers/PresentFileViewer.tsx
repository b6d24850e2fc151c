import { fileKind, type FileKind } from '~/app/base/records/fileKinds';
import { ResourceRepoProvider, ShareAllowedContext } from '~/chat/engine/item/answerContexts';
import { AnswerPart } from '~/chat/render/steps/AnswerPart';
import { LazyBoundary } from '~/chat/render/steps/LazyBoundary';
import { RemoteFile } from '~/chat/render/steps/viewers/RemoteFile';
import { lazyComponent } from '~/ui/lazyComponent';
import type { FilePreviewPayload } from './buildFilePreviewPayload';

const RemoteHtml = lazyComponent(() =>
  import('~/chat/render/text/document/RemoteHtml').then((m) => m.RemoteHtml),
);
const RemoteText = lazyComponent(() => import('./RemoteText').then((m) => m.RemoteText));

/** Kinds whose viewers are answer components. */
const VIEWERS: Partial<Record<FileKind, string>> = {
  pdf: 'A2A.RemotePdf',
  excel: 'A2A.RemoteExcel',
  word: 'A2A.RemoteWord',
  table: 'A2A.RemoteTable',
  image: 'A2A.RemoteImage',
};

/** One file of an answer, in the viewer that fits its kind. */
export function PresentFileViewer({
  activeFile,
  _questionInfo,
  _state,
  shareAllowed,
  shareContext,
}: FilePreviewPayload) {
  const { url, name: title, path, itemContextId } = activeFile;
  const kind = fileKind(url || path || title);
  const viewer = kind && VIEWERS[kind];
  const file = { url, title, itemContextId, _questionInfo };
  return (
    <ShareAllowedContext value={shareAllowed}>
      <ResourceRepoProvider {...shareContext}>
        <LazyBoundary>
          {kind === 'html' && <RemoteHtml {...file} />}
          {kind === 'text' && <RemoteText {...file} _state={_state} />}
          {viewer && <AnswerPart name={viewer} {...file} displayMode="artifact" />}
          {!kind && <RemoteFile {...file} />}
        </LazyBoundary>
      </ResourceRepoProvider>
    </ShareAllowedContext>
  );
}
