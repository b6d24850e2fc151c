import { Suspense, useEffect, useRef, useState } from 'react';
import { ErrorCatcher } from '~/ui/ErrorCatcher';
import { HtmlFrame } from '~/ui/html/HtmlFrame';
import { lazyComponent } from '~/ui/lazyComponent';
import { StatusPanel } from '~/ui/StatusPanel';
import { WorkbookTable } from '../documents/WorkbookTable';
import { formatEntrySize } from '../store/entryTexts';
import './FilePreviewBody.css';
import type { Preview } from './readPreview';

const LocalPdfReader = lazyComponent(() => import('./LocalPdfReader').then((m) => m.LocalPdfReader));
const MarkdownFileReader = lazyComponent(() =>
  import('./MarkdownFileReader').then((m) => m.MarkdownFileReader),
);

const Wait = ({ text }: { text: string }) => (
  <p className="orvex-files__note" role="status">
    {text}
  </p>
);

interface PartProps {
  file: Blob;
  onError: (text: string) => void;
}

function Picture({ file, name, onError }: PartProps & { name: string }) {
  const [address, setAddress] = useState('');
  useEffect(() => {
    const url = URL.createObjectURL(file);
    setAddress(url);
    return () => URL.revokeObjectURL(url);
  }, [file]);
  return address ? (
    <img
      className="orvex-files__preview-image"
      src={address}
      alt={name}
      onError={() => onError('图片预览失败，请重试或下载后查看')}
    />
  ) : null;
}

function WordPages({ file, onError }: PartProps) {
  const box = useRef<HTMLDivElement>(null);
  const fail = useRef(onError);
  useEffect(() => {
    fail.current = onError;
  });
  useEffect(() => {
    const drawing = new AbortController();
    const { signal } = drawing;
    import('../documents/drawWordDocument')
      .then(({ drawWordDocument }) =>
        signal.aborted ? null : drawWordDocument(file, box.current!, { keepsPaper: false, signal }),
      )
      .catch(() => signal.aborted || fail.current('文档预览失败，请下载后查看'));
    return () => drawing.abort();
  }, [file]);
  return <div ref={box} className="orvex-files__docx" />;
}

interface FilePreviewBodyProps {
  preview: Preview;
  name: string;
  onError: (text: string) => void;
  onDownload: () => void;
}

/** Shows a file that was read. */
export function FilePreviewBody({ preview, name, onError, onDownload }: FilePreviewBodyProps) {
  const { file } = preview;
  if (!file.size || ('text' in preview && !preview.text.trim())) return <StatusPanel title="文件没有内容" />;
  switch (preview.kind) {
    case 'image':
      return <Picture file={file} name={name} onError={onError} />;
    case 'text':
    case 'markdown':
      return (
        <>
          {preview.kind === 'text' ? (
            <pre className="orvex-files__text">{preview.text}</pre>
          ) : (
            <Suspense fallback={<Wait text="正在加载 Markdown 阅读器…" />}>
              <MarkdownFileReader text={preview.text} />
            </Suspense>
          )}
          {preview.isCut && <p className="orvex-files__note">仅预览前 1 MB，请下载查看完整内容</p>}
        </>
      );
    case 'html':
      return <HtmlFrame className="orvex-files__preview-html" title={name} html={preview.html} />;
    case 'workbook':
      return preview.sheets.map((sheet, index) => (
        <section key={index} className="orvex-files__sheet">
          <h2>{sheet.name}</h2>
          {/* Scrolls by key, too. */}
          <div className="orvex-files__sheet-table" role="region" aria-label={sheet.name} tabIndex={0}>
            <WorkbookTable rows={sheet.rows} />
          </div>
          <p className="orvex-files__note">每个工作表最多预览 300 行、60 列</p>
        </section>
      ));
    case 'pdf': {
      const fail = () => onError('PDF 预览失败，请重试或下载后查看');
      return (
        <ErrorCatcher onError={fail} fallback={() => null}>
          <Suspense fallback={<Wait text="正在加载 PDF 阅读器…" />}>
            <LocalPdfReader blob={file} onError={fail} />
          </Suspense>
        </ErrorCatcher>
      );
    }
    case 'word':
      return <WordPages file={file} onError={onError} />;
    default:
      return (
        <StatusPanel
          title={name}
          text={`${formatEntrySize(file.size)} · 此格式请下载后查看`}
          actions={[{ label: '下载文件', onClick: onDownload, primary: true }]}
        />
      );
  }
}
