/*
 * Closes a list of creatives: one that is unavailable gets a bare panel without a way to retry,
 * while any other leaves its failure and its emptiness to `PagesEnd`.
 */
import { useTranslation } from 'react-i18next';
import { PagesEnd } from '~/ui/load/PagesEnd';
import { StatusPanel } from '~/ui/StatusPanel';
import type { CreativePages } from './useCreatives';

/** Stands behind the last card, or says why there is none. */
export function CreativesEnd({ creatives: { list, isUnavailable } }: { creatives: CreativePages }) {
  const { t } = useTranslation();
  if (isUnavailable) return <StatusPanel title={t('linkMarketUnavailable')} />;
  return (
    <PagesEnd
      of={list}
      failed={t('linkMarketLoadFailed')}
      retryLabel={t('linkMarketRetry')}
      empty={t('linkMarketEmpty')}
    />
  );
}
