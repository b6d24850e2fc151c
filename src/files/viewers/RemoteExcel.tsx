/*
 * Loads a spreadsheet file, parses it into sheets and shows one of them as a table with adjustable
 * scale. The load is tied to the address, and its status picks between a note, the workbook and a
 * failure panel with a retry. The scale is kept above the workbook, so it survives a change of
 * sheet, whereas the chosen sheet is forgotten when the address changes.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { fileExtension } from '~/app/base/records/fileKinds';
import { FileReadError, readFile } from '~/app/net/readFile';
import { MAX_ROWS, type WorkbookSheet } from '~/files/documents/WorkbookSheet';
import { readWorkbook } from '~/files/documents/readWorkbook';
import { WorkbookTable } from '~/files/documents/WorkbookTable';
import { Tabs } from '~/ui/controls/Tabs';
import { useLoad, WHOLE_FILE } from '~/ui/load/useLoad';
import './RemoteExcel.css';
import { RemoteViewerFrame, ViewerFailure } from './RemoteViewerFrame';
import { type RemoteViewerProps, useRemoteFile } from './useRemoteFile';

/**
 * Needs at least one sheet, because the active one is read without a check. The caller shows a
 * note for an empty workbook instead.
 */
function Workbook({ sheets, scale }: { sheets: readonly WorkbookSheet[]; scale: number }) {
  const { t } = useTranslation();
  // A string, since the tabs use the sheet's index as their id. Names wouldn't do if two were
  // alike.
  const [active, setActive] = useState('0');
  const sheet = sheets[Number(active)];
  // The table's container is keyed by the active tab, so another sheet gets a new element and
  // doesn't inherit the scroll position of the last one.
  return (
    <>
      {sheets.length > 1 && (
        <Tabs
          label={t('Table')}
          tabs={sheets.map(({ name }, index) => ({ id: String(index), label: name }))}
          chosen={active}
          onChoose={setActive}
        />
      )}
      <div
        key={active}
        className="RemoteExcel-tableOuter"
        role="region"
        aria-label={sheet.name}
        // Scrolls by key, too.
        tabIndex={0}
      >
        <WorkbookTable rows={sheet.rows} scale={scale} />
        {sheet.isCut && (
          <p className="RemoteExcel-truncateTip">{t('ExcelPreviewTruncated', { rows: MAX_ROWS })}</p>
        )}
      </div>
    </>
  );
}

/** Shows a workbook of an answer, one sheet at a time. */
export function RemoteExcel(props: RemoteViewerProps) {
  const { t } = useTranslation();
  const file = useRemoteFile(props, 'document.xlsx');
  const [scale, setScale] = useState(1);
  const { address } = file;
  // The same signal goes to the request and to the parser, so both can be told to stop. The
  // extension of the address, not the title, decides whether the content is read as CSV.
  const book = useLoad(
    address,
    async (signal) =>
      readWorkbook(await readFile(address, { signal }), fileExtension(address) === '.csv', signal),
    WHOLE_FILE,
  );

  const draw = () => {
    // Stands before the status checks: a missing address and a workbook without sheets get the
    // same note, and the latter must not reach Workbook.
    if (!address || book.data?.length === 0)
      return <p className="remote-document__note">{t('ExcelPreviewEmpty')}</p>;
    if (book.status === 'loading') {
      return (
        <p className="remote-document__note" role="status">
          {t('loading')}
        </p>
      );
    }
    // The key makes another file start at its first sheet; an old index might lie beyond the new
    // file's last one.
    if (book.status === 'ready') return <Workbook key={address} sheets={book.data} scale={scale} />;
    // False for errors of other kinds, such as one from parsing. Those get the general text, while
    // a status such as 404 is named in the message.
    const status = book.error instanceof FileReadError && book.error.status;
    return (
      <ViewerFailure
        title={t('ExcelPreviewUnavailable')}
        text={status ? t('ExcelPreviewHttpError', { status }) : t('ExcelPreviewLoadError')}
        labels={{
          retry: t('notifyRetry'),
          open: t('ExcelPreviewOpenExternal'),
          download: t('ExcelPreviewDownload'),
        }}
        onRetry={book.retry}
        file={file}
      />
    );
  };
  return (
    <RemoteViewerFrame of={props} file={file} zoom={{ scale, limits: [0.6, 2.2], onScale: setScale }}>
      {draw()}
    </RemoteViewerFrame>
  );
}
