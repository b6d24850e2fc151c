import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { LazyBoundary } from '~/chat/render/steps/LazyBoundary';
import { HeaderPage } from '~/ui/header/HeaderPage';
import './PicturePage.css';

/** A page for one picture. */
export function PicturePage({ children }: { children: ReactNode }) {
  const { t } = useTranslation();
  const stepBack = useStepBack();
  return (
    <HeaderPage title={t('picturePage')} nativeMode="title" onBack={stepBack}>
      <div className="picture-page">
        <LazyBoundary>{children}</LazyBoundary>
      </div>
    </HeaderPage>
  );
}
