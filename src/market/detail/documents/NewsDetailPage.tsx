import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useParams, useSearchParams } from 'react-router';
import type { ScreenProps } from '~/app/base/RouteEntry';
import { isTrustedNewsHost, toSafeHttpUrl } from '~/app/base/links/newsLink';
import { recordOf, textOf } from '~/app/base/records/read';
import { isHostInFrames } from '~/app/host/isHostInFrames';
import { safeOpen } from '~/app/host/navigation/safeOpen';
import { isOwnAddress } from '~/app/net/safeFileUrls';
import { type DocumentRecord, normalizeDocumentRecord } from '~/market/data/api/documentRecord';
import { type DocumentType, getDocumentDetail } from '~/market/data/api/getDocumentDetail';
import { Button } from '~/ui/controls/Button';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { StatusPanel } from '~/ui/StatusPanel';
import { DocumentPage } from './DocumentPage';
import {
  hasNewsBody,
  isRestrictedNewsNotice,
  permissionMessageOf,
  prepareNewsBody,
  renderNewsBody,
} from './newsBody';

/** The page of the publisher. One on our own origin stays a stranger to it: it could read the session otherwise. */
function SourcePage({ address }: { address: string }) {
  const { t } = useTranslation();
  const isHostNear = useLoad('host in frames', isHostInFrames, { isOnce: true }).data;
  if (isHostNear === undefined) return null;
  // It would get the session with the phone's functions.
  if (isHostNear) return <OutsidePage address={address} />;
  const isOurs = new URL(address).origin === window.location.origin;
  return (
    <iframe
      className="document-page__source"
      src={address}
      title={t('assetsStockNewsOriginalOpen')}
      sandbox={`allow-scripts allow-forms${isOurs ? '' : ' allow-same-origin'}`}
      referrerPolicy="no-referrer"
    />
  );
}

/** Anybody can write a link to this page: a stranger's page under our title would pass for ours. */
function OutsidePage({ address }: { address: string }) {
  const { t } = useTranslation();
  const open = { label: t('ExcelPreviewOpenExternal'), onClick: () => safeOpen(address), primary: true };
  return <StatusPanel title={new URL(address).host} actions={[open]} />;
}

function OriginalNews({ address }: { address: string }) {
  const { t } = useTranslation();
  const choose = () => {
    if (!address) return <StatusPanel title={t('assetsStockNewsDetailFailed')} />;
    // What lies with our files may be anybody's.
    const isNews = isTrustedNewsHost(address) && !isOwnAddress(address);
    return isNews ? <SourcePage address={address} /> : <OutsidePage address={address} />;
  };
  return <DocumentPage title={t('assetsStockDetailNewsTitle')}>{choose()}</DocumentPage>;
}

function Article({ record, title }: { record: DocumentRecord; title: string }) {
  const { t } = useTranslation();
  const source = toSafeHttpUrl(record.originalLink);
  const prepared = useMemo(() => prepareNewsBody(record.content), [record]);
  const isWithheld = !hasNewsBody(prepared) || isRestrictedNewsNotice(prepared);
  const [showsSource, setShowsSource] = useState(source !== '' && isWithheld);
  const body = useMemo(() => renderNewsBody(prepared), [prepared]);

  if (showsSource && isWithheld) return <SourcePage address={source} />;
  return (
    <>
      <article className="document-page__article">
        <h2>{record.title || title}</h2>
        {source && !isWithheld && (
          <Button isSmall onClick={() => setShowsSource(!showsSource)}>
            {t(showsSource ? 'assetsStockNewsOriginalClose' : 'assetsStockNewsOriginalOpen')}
          </Button>
        )}
        {!showsSource &&
          (hasNewsBody(prepared) ? (
            <div className="document-page__body" dangerouslySetInnerHTML={{ __html: body }} />
          ) : (
            <p>{t('assetsStockNewsDetailEmpty')}</p>
          ))}
      </article>
      {showsSource && <SourcePage address={source} />}
    </>
  );
}

const TYPES: readonly string[] = ['news', 'qelm', 'na'] satisfies DocumentType[];
const isDocumentType = (type: string | null): type is DocumentType => TYPES.includes(type ?? '');

async function loadNews(documentType: DocumentType, documentId: string): Promise<DocumentRecord> {
  const record = normalizeDocumentRecord(
    await getDocumentDetail({ documentType, documentId, caller: 'api' }),
  );
  if (!record) throw new Error('NEWS_MISSING');
  return record;
}

function NewsDocument() {
  const { t } = useTranslation();
  const { documentId = '' } = useParams();
  const [query] = useSearchParams();
  const type = query.get('documentType');
  const documentType = isDocumentType(type) ? type : 'news';
  const news = useLoad(documentId && `${documentType} ${documentId}`, () =>
    loadNews(documentType, documentId),
  );
  const title = query.get('title') || t('assetsStockNewsDetailTitle');
  const denied = news.status === 'failed' ? permissionMessageOf(textOf(recordOf(news.error).message)) : '';
  return (
    <DocumentPage title={t('assetsStockNewsDetailTitle')}>
      {news.data ? (
        <Article key={documentId} record={news.data} title={title} />
      ) : (
        <>
          <article className="document-page__article">
            <h2>{title}</h2>
          </article>
          <LoadState
            of={news}
            waiting={t('assetsLoading')}
            failed={denied || t('assetsStockNewsDetailFailed')}
          />
        </>
      )}
    </DocumentPage>
  );
}

/** A news item, a report or an announcement; or, `originalOnly`, the publisher's page at an address. */
export function NewsDetailPage({ originalOnly = false }: ScreenProps) {
  const [query] = useSearchParams();
  return originalOnly ? <OriginalNews address={toSafeHttpUrl(query.get('url'))} /> : <NewsDocument />;
}
