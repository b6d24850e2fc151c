import { useTranslation } from 'react-i18next';
import { useLocation } from 'react-router';
import { getUrlParams } from '~/app/base/links/getUrlParams';
import { fileKind } from '~/app/base/records/fileKinds';
import { openUrlInHost } from '~/app/host/navigation/openInHost';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { toAbsoluteUrl } from '~/app/net/projectFileUrl';
import {
  normalizeProjectFileUrl,
  parseSharedFileUrl,
  safeContextId,
  sharedFileProjectUrl,
} from '~/app/net/safeFileUrls';
import { ResourceRepoProvider } from '~/chat/engine/item/answerContexts';
import { FileViewer } from '~/files/viewers/FileViewer';
import { useRouteAppHeader } from '~/ui/header/useRouteAppHeader';
import { LazyPart } from '~/ui/load/LazyPart';
import { StatusPanel } from '~/ui/StatusPanel';
import { sharedFileName } from './projectFileShare';
import './ShareFilePage.css';
import { useWechatCard } from './useWechatCard';

/** Links are made by anybody: what isn't a file of ours is neither shown under our name nor opened. */
function sharedFileUrl(shareId: string): string {
  const url = shareId && toAbsoluteUrl(shareId);
  return parseSharedFileUrl(url) || normalizeProjectFileUrl(url) ? url : '';
}

/** A file that somebody has shared by a link, for everybody. */
export function ShareFilePage() {
  const { t } = useTranslation();
  const query = getUrlParams(useLocation().search.slice(1));
  const { shareId = '' } = query;
  const contextId = safeContextId(query.contextId ?? '');
  const url = sharedFileUrl(shareId);
  const name = sharedFileName(url) || t('fileShareDefaultTitle');
  const kind = fileKind(url);
  useRouteAppHeader({ title: name, onBack: useStepBack() });
  useWechatCard(url ? { shareId, contextId, name } : null);

  if (!url) {
    return (
      <div className="share-file-page">
        <StatusPanel title={t('shareFileInvalidLink')} />
      </div>
    );
  }
  return (
    <div className="share-file-page">
      <header className="share-file-page__header">
        <span className="share-file-page__brand">Zolt Orvex</span>
        <h1 className="share-file-page__name">{name}</h1>
      </header>
      <div className="share-file-page__body">
        {kind ? (
          <ResourceRepoProvider hideFileShare>
            <LazyPart>
              <FileViewer
                kind={kind}
                url={url}
                // Tables and pictures have no bar of their own to name them.
                title={kind === 'table' || kind === 'image' ? '' : name}
                sourceUrl={sharedFileProjectUrl({ url, contextId })}
                showFileActions={false}
              />
            </LazyPart>
          </ResourceRepoProvider>
        ) : (
          <StatusPanel
            title={t('shareFilePreviewUnsupported')}
            actions={[
              { label: t('shareFileOpenExternal'), onClick: () => openUrlInHost(url), primary: true },
            ]}
          />
        )}
      </div>
    </div>
  );
}
