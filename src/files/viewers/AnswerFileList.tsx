/*
 * Lists the files of an answer and lets the user view or download each one. Viewing resolves the
 * file's address, packs it with the answer's state into a payload and shows that in one sheet
 * shared by the whole list. Downloading resolves the address the same way and hands it straight to
 * the download helper. Both look up the owning context at the click, so what the state ref holds
 * by then counts, not what it held at the last render.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { hasFileKind } from '~/app/base/records/fileKinds';
import { trackChatActionIfEnabled } from '~/app/host/tracking/trackingAdapter';
import { downloadWithNotice } from '~/ui/downloadWithNotice';
import { resolveProjectFileUrl } from '~/app/net/projectFileUrl';
import { useResourceRepo, useShareAllowed } from '~/chat/engine/item/answerContexts';
import type { AnswerStateRef, QuestionInfo } from '~/chat/render/tree/AnswerRenderer';
import { translate } from '~/i18n/translate';
import { IconButton } from '~/ui/controls/IconButton';
import { NativeSheet } from '~/ui/sheet/NativeSheet';
import type { SheetDescriptor } from '~/ui/sheet/SheetDescriptor';
import './AnswerFileList.css';
import { buildFilePreviewPayload } from './buildFilePreviewPayload';

export interface AnswerFile {
  name: string;
  /** As the agent wrote it; "" when the file lies nowhere. */
  url: string;
}

interface AnswerFileListProps {
  files: readonly AnswerFile[];
  _questionInfo?: QuestionInfo;
  _state?: AnswerStateRef;
}

/** Files of an answer, each to be seen and downloaded. */
export function AnswerFileList({ files, _questionInfo = {}, _state }: AnswerFileListProps) {
  const { t } = useTranslation();
  const shareAllowed = useShareAllowed();
  const resourceRepo = useResourceRepo();
  const [sheet, setSheet] = useState<SheetDescriptor>();
  const [isOpen, setIsOpen] = useState(false);

  // The first id that isn't blank wins, from the most specific source to the answer's own state.
  // With no resourceRepoId, an itemContextId of " " and a contextId of "c7", the blank one is
  // trimmed away and "c7" is used. Without any id it is "".
  const owner = () =>
    [
      _questionInfo.resourceRepoId,
      _questionInfo.itemContextId,
      _questionInfo.contextId,
      (_state?.current as { contextId?: string } | undefined)?.contextId,
    ]
      .map((id) => String(id ?? '').trim())
      .find(Boolean) ?? '';

  const view = ({ name, url }: AnswerFile) => {
    trackChatActionIfEnabled('fileView');
    const itemContextId = owner();
    const resolved = resolveProjectFileUrl(url, itemContextId);
    // The viewer loads from the resolved url; originalUrl and path keep the address as the agent
    // wrote it.
    const file = { name, url: resolved, originalUrl: url, path: url, itemContextId };
    // As the answer is now: it may go on growing behind the sheet.
    const data = buildFilePreviewPayload(file, _questionInfo, _state?.current, shareAllowed, resourceRepo);
    setSheet({ type: 'present-file', title: translate('fileDetailsTitle'), data });
    // Closing turns just this flag off. The descriptor stays, so the sheet remains mounted with
    // its last file until another one is viewed.
    setIsOpen(true);
  };

  const download = ({ name, url }: AnswerFile) => {
    trackChatActionIfEnabled('fileDownload');
    downloadWithNotice(resolveProjectFileUrl(url, owner()), name);
  };

  return (
    <>
      <ul className="PresentFiles-list">
        {files.map((file) => {
          // Without an address or a known kind the name is plain text and the eye is left out.
          // Downloading needs no known kind, just an address.
          const canView = !!file.url && hasFileKind(file.url);
          return (
            <li key={file.url || file.name} className="PresentFiles-item">
              {canView ? (
                <button type="button" className="PresentFiles-itemName" onClick={() => view(file)}>
                  {file.name}
                </button>
              ) : (
                <span className="PresentFiles-itemName">{file.name}</span>
              )}
              {canView && (
                <IconButton
                  icon="eye"
                  label={`${t('a2a_present_files_view')} ${file.name}`}
                  onClick={() => view(file)}
                />
              )}
              <IconButton
                icon="download"
                label={`${t('a2a_present_files_download')} ${file.name}`}
                disabled={!file.url}
                onClick={() => download(file)}
              />
            </li>
          );
        })}
      </ul>
      {sheet && <NativeSheet visible={isOpen} descriptor={sheet} onClose={() => setIsOpen(false)} />}
    </>
  );
}
