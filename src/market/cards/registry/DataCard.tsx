import type { ComponentProps } from 'react';
import { useTranslation } from 'react-i18next';
import { BusinessCard } from '../frame/BusinessCard';
import type { CardState } from './useCard';

interface DataCardProps<Key extends string | number> extends ComponentProps<typeof BusinessCard<Key>> {
  state: CardState<unknown>;
  /** What it says without data, and when that didn't come. */
  texts: { empty: string; error: string };
}

/** A card whose frame tells how its data stands. */
export function DataCard<Key extends string | number>({ state, texts, ...frame }: DataCardProps<Key>) {
  const { t } = useTranslation();
  return (
    <BusinessCard
      status={state.status}
      onRetry={state.retry}
      loadingLabel={t('assetsLoading')}
      retryText={t('assetsRetry')}
      emptyText={t(texts.empty)}
      errorText={t(texts.error)}
      {...frame}
    />
  );
}
