import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { glide } from '~/app/base/glide';
import { type FileKind, fileKind, hasFileKind, primaryFileUrl } from '~/app/base/records/fileKinds';
import { downloadWithNotice } from '~/ui/downloadWithNotice';
import { resolveProjectFileUrl } from '~/app/net/projectFileUrl';
import { ResourceRepoProvider } from '~/chat/engine/item/answerContexts';
import { AnswerPart } from '~/chat/render/steps/AnswerPart';
import { LazyBoundary } from '~/chat/render/steps/LazyBoundary';
import '~/chat/render/steps/agents/AgentStepRow.css';
import type { AnswerRendererProps } from '~/chat/render/tree/AnswerRenderer';
import { StepPortal } from '~/chat/render/tree/StepPortal';
import { useStepNote } from '~/chat/render/tree/useStepNote';
import { IconButton } from '~/ui/controls/IconButton';
import { Icon } from '~/ui/icons/Icon';
import { FileViewer } from './FileViewer';
import { baseNameOf, type SessionFile, sessionFileExtension } from './sessionFileExtension';
import './SessionFiles.css';

declare global {
  interface Window {
    /** Some phones put it there: gives the address at which they can load a file. */
    transformWxUrl?: (address: string) => string;
  }
}

/** What the data steps of agents begin their files' names with. */
const DATA_STEPS = ['data_wrangle', 'data_visualization', 'data_extraction', 'wrangle_data'];

interface ListedFile {
  url: string;
  /** As the agent wrote it. */
  originalUrl: string;
  title: string;
  extension: string;
  kind: FileKind | null;
  contextId: string;
}

function listFiles(
  files: readonly SessionFile[],
  repoId: string | undefined,
  ownContextId: string,
): ListedFile[] {
  const listed = files.flatMap((file): ListedFile[] => {
    const { url = '', description, fileName, name, itemContextId, contextId } = file;
    const extension = sessionFileExtension(file);
    const kind = fileKind(extension);
    if (kind !== 'image' && !DATA_STEPS.some((step) => baseNameOf(url).startsWith(step))) return [];
    const owner = repoId || itemContextId || contextId || ownContextId;
    const address = primaryFileUrl(resolveProjectFileUrl(url, owner));
    const title = description || fileName || name || baseNameOf(address);
    return [{ url: address, originalUrl: url, title, extension, kind, contextId: owner }];
  });
  const isTable = ({ extension }: ListedFile) => extension === '.csv';
  return [...listed.filter(isTable), ...listed.filter((file) => !isTable(file))];
}

/** It stands below a list that may fill the panel. */
const bringIntoView = (preview: HTMLElement | null) =>
  preview?.scrollIntoView({ behavior: glide(), block: 'start' });

interface FileItemProps {
  file: ListedFile;
  startsOpen: boolean;
  onView: (file: ListedFile) => void;
}

function FileItem({ file, startsOpen, onView }: FileItemProps) {
  const { t } = useTranslation();
  const [isOpen, setIsOpen] = useState(startsOpen);
  const { url, title, extension, contextId } = file;
  const isJson = extension === '.json';
  const canView = hasFileKind(extension) && !!url;
  const tap = isJson ? () => setIsOpen(!isOpen) : canView ? () => onView(file) : undefined;
  return (
    <li className="session-file-item">
      <div className="session-file-row">
        {tap ? (
          <button
            type="button"
            className="session-file-description"
            aria-expanded={isJson ? isOpen : undefined}
            onClick={tap}
          >
            {title}
            {isJson && <Icon name="down" size={16} className="session-file-fold" />}
          </button>
        ) : (
          <span className="session-file-description">{title}</span>
        )}
        {canView && (
          <IconButton
            icon="eye"
            label={`${t('a2a_present_files_view')} ${title}`}
            onClick={() => onView(file)}
          />
        )}
        <IconButton
          icon="download"
          label={`${t('a2a_present_files_download')} ${title}`}
          disabled={!url}
          onClick={() => {
            downloadWithNotice(window.transformWxUrl?.(url) || url, title);
          }}
        />
      </div>
      {isJson && isOpen && <AnswerPart name="A2A.InformationSearch" url={url} itemContextId={contextId} />}
    </li>
  );
}

type SessionFilesProps = Pick<AnswerRendererProps, '_id' | '_questionInfo' | '_state'> & {
  sessionFiles?: SessionFile[];
};

/** The files that the steps of an agent wrote on the way: one line, and a panel that lists them. */
export function SessionFiles({ sessionFiles = [], _id, _questionInfo = {}, _state }: SessionFilesProps) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const { visible, show, hide } = useStepNote({ itemNoteId: _id });
  const [viewed, setViewed] = useState<ListedFile>();
  const [first] = useState(sessionFiles);
  const { resourceRepoId, itemContextId, contextId } = _questionInfo;
  const answer = _state?.current as { contextId?: string } | undefined;
  const files = listFiles(
    sessionFiles,
    resourceRepoId,
    itemContextId || contextId || answer?.contextId || '',
  );
  if (!files.length) return null;

  const view = (file: ListedFile) => {
    if (file.kind !== 'image') {
      setViewed(file);
      return;
    }
    hide();
    void navigate(`/PelmoCanvas/${encodeURIComponent(file.url)}`);
  };
  return (
    <>
      <button type="button" className="session-files-header" onClick={show}>
        <span>{t('session_files_count', { formats: files.length })}</span>
        <Icon name="eye" size={18} />
      </button>
      {visible && (
        <StepPortal>
          <div className="agent-step__result-panel">
            <div className="agent-step__result-body">
              <ul className="session-files-list">
                {files.map((file) => (
                  <FileItem
                    key={file.originalUrl}
                    file={file}
                    // Those that come later start folded.
                    startsOpen={first.some(({ url }) => url === file.originalUrl)}
                    onView={view}
                  />
                ))}
              </ul>
              {viewed && (
                <div key={viewed.url} ref={bringIntoView} className="session-file-preview-panel">
                  <ResourceRepoProvider originalUrl={viewed.originalUrl} resourceRepoId={resourceRepoId}>
                    <LazyBoundary>
                      <FileViewer
                        kind={viewed.kind}
                        url={viewed.url}
                        title={viewed.title}
                        itemContextId={viewed.contextId}
                        _questionInfo={_questionInfo}
                        _state={_state?.current}
                      />
                    </LazyBoundary>
                  </ResourceRepoProvider>
                </div>
              )}
            </div>
          </div>
        </StepPortal>
      )}
    </>
  );
}
