/*
 * Shows a file's name and a button that hands the file to the host for download. Nothing is loaded
 * before the tap: only then is the address given its access parameters, made absolute and passed
 * to `downloadFile`.
 */
import { useTranslation } from 'react-i18next';
import { fileNameFromUrl } from '~/app/base/records/dataHelpers';
import { downloadFile } from '~/app/host/hostBridge';
import { toAbsoluteUrl, withFileAccessParams } from '~/app/net/projectFileUrl';
import type { QuestionInfo } from '~/chat/render/tree/AnswerRenderer';
import './viewers.css';

interface RemoteFileProps {
  url?: string;
  title?: string;
  _questionInfo?: QuestionInfo;
}

/** A file that nothing here can show: its name, and the way to get it. */
export function RemoteFile({ url = '', title, _questionInfo }: RemoteFileProps) {
  const { t } = useTranslation();
  // Used for the download, and as the visible name where there is no title.
  const fileName = fileNameFromUrl(url, title);
  const download = () =>
    downloadFile({ fileName, url: toAbsoluteUrl(withFileAccessParams(url, _questionInfo?.itemContextId)) });
  return (
    <div className="remote-file">
      <span className="remote-file-name">{title || fileName}</span>
      <button type="button" className="remote-file-download" onClick={download}>
        {t('a2a_present_files_download')}
      </button>
    </div>
  );
}
