import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { primaryFileUrl } from '~/app/base/records/fileKinds';
import { downloadWithNotice } from '~/ui/downloadWithNotice';
import { resolveProjectFileUrl } from '~/app/net/projectFileUrl';
import { FileShareButton } from '~/chat/share/file/FileShareButton';
import { addressToShare } from '~/app/host/wechat/addressToShare';
import { useResourceRepo } from '~/chat/engine/item/answerContexts';
import type { QuestionInfo } from '~/chat/render/tree/AnswerRenderer';
import { HeldFrame } from '~/ui/html/HeldFrame';
import { HtmlFrame } from '~/ui/html/HtmlFrame';
import { StillNote } from '~/ui/html/StillNote';
import { DocumentToolbar } from './DocumentToolbar';
import { type HtmlPreview, htmlPreviewAddress, loadHtmlPreview } from './loadHtmlPreview';
import './RemoteHtml.css';

type Load =
  | { status: 'refused' }
  | { status: 'loading' }
  | ({ status: 'ready' } & HtmlPreview)
  | { status: 'failed'; reason: string };

const LOADING: Load = { status: 'loading' };
const REFUSED: Load = { status: 'refused' };

function useHtmlPreview(address: string, sourceUrl: string): Load {
  const [load, setLoad] = useState(LOADING);
  useEffect(() => {
    if (!address) return undefined;
    const controller = new AbortController();
    setLoad(LOADING);
    loadHtmlPreview(address, sourceUrl, controller.signal)
      .then((preview): Load => ({ status: 'ready', ...preview }))
      .catch((error: Error): Load => ({ status: 'failed', reason: error.message || 'unknown error' }))
      .then((ended) => controller.signal.aborted || setLoad(ended));
    return () => controller.abort();
  }, [address, sourceUrl]);
  return address ? load : REFUSED;
}

interface RemoteHtmlProps {
  /** As the agent wrote it. */
  url: string;
  title?: string;
  /** The conversation whose project holds the file. */
  itemContextId?: string;
  _questionInfo?: QuestionInfo;
  showToolbar?: boolean;
  showFileActions?: boolean;
  /** Where a shared file stood before: its pictures are looked for there. */
  sourceUrl?: string;
  /** Callers give all viewers the same; only that of plain text reads it. */
  plainTextBare?: boolean;
}

/** Where the document's scripts could reach the phone, somebody else's run none, and one's own agents' lead nowhere. */
function PreviewFrame({ title, html, isHostNear }: HtmlPreview & { title: string }) {
  const isForeign = useResourceRepo().hideFileShare;
  if (!isHostNear) return <HtmlFrame allows="scripts and downloads" title={title} html={html} />;
  if (!isForeign) return <HeldFrame title={title} html={html} />;
  return (
    <>
      <StillNote link={addressToShare()} />
      <HtmlFrame allows="requests" title={title} html={html} />
    </>
  );
}

/** Shows an HTML file of an answer. It may run its scripts, but is a stranger to the page around it. */
export function RemoteHtml({
  url,
  title = '',
  itemContextId,
  _questionInfo,
  showToolbar = true,
  showFileActions = true,
  sourceUrl = '',
}: RemoteHtmlProps) {
  const { t } = useTranslation();
  const contextId = itemContextId || _questionInfo?.itemContextId;
  const load = useHtmlPreview(htmlPreviewAddress(url, contextId), sourceUrl);
  const shownTitle = title || 'HTML Preview';
  const download = () => {
    downloadWithNotice(resolveProjectFileUrl(primaryFileUrl(url), contextId), title);
  };
  const message = (text: string) => (
    <p className="RemoteHtml-message" role="status">
      {text}
    </p>
  );
  return (
    <div className="RemoteHtml">
      {load.status === 'ready' && load.isFolderMissing && (
        <p className="RemoteHtml-notice" role="status">
          {t('htmlPreview.missingFolder')}
        </p>
      )}
      {showToolbar && showFileActions && (
        <DocumentToolbar
          title={shownTitle}
          onDownload={download}
          shareSlot={<FileShareButton url={url} fileName={title} itemContextId={contextId} />}
        />
      )}
      {load.status === 'refused' && message(t('htmlPreview.untrusted'))}
      {load.status === 'loading' && message('Loading...')}
      {load.status === 'failed' && message(t('htmlPreview.failed', { reason: load.reason }))}
      {load.status === 'ready' && <PreviewFrame title={shownTitle} {...load} />}
    </div>
  );
}
