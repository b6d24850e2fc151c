import type { FileKind } from '~/app/base/records/fileKinds';
import type { UIState } from '~/chat/engine/protocol/UIState';
import { FileShareButton } from '~/chat/share/file/FileShareButton';
import { AnswerPart } from '~/chat/render/steps/AnswerPart';
import type { QuestionInfo } from '~/chat/render/tree/AnswerRenderer';
import { lazyComponent } from '~/ui/lazyComponent';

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

interface FileViewerProps {
  kind: FileKind | null;
  url: string;
  title: string;
  itemContextId?: string;
  _questionInfo?: QuestionInfo;
  _state?: UIState;
  /** Offers to download and to share; yes by default. */
  showFileActions?: boolean;
  /** False where the screen around it names the file already. */
  showToolbar?: boolean;
  /** Without a ground of its own under plain text. */
  plainTextBare?: boolean;
  /** Where a shared web page stood before: its pictures are looked for there. */
  sourceUrl?: string;
}

/** One file of an answer, in the viewer that fits its kind. */
export function FileViewer({ kind, _state, ...file }: FileViewerProps) {
  if (kind === 'html') return <RemoteHtml {...file} />;
  if (kind === 'text') return <RemoteText {...file} _state={_state} />;
  const viewer = kind && VIEWERS[kind];
  if (!viewer) return null;
  const { url, title, itemContextId, showFileActions = true, showToolbar = true } = file;
  // These two have no bar, only a title.
  const isNamed = showToolbar || (kind !== 'table' && kind !== 'image');
  const share = kind === 'table' && showFileActions && showToolbar && (
    <FileShareButton url={url} fileName={title} itemContextId={itemContextId} />
  );
  return (
    <AnswerPart
      name={viewer}
      {...file}
      title={isNamed ? title : ''}
      toolbarSlot={share}
      displayMode="artifact"
    />
  );
}
