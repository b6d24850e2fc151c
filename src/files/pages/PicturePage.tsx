import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { LazyBoundary } from '~/chat/render/steps/LazyBoundary';
import { HeaderPage } from '~/ui/header/HeaderPage';
import './PicturePage.css';

/** A page for one picture. */
export function PicturePage({ children }: { children: ReactNode }) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  return (
    <HeaderPage title={t('picturePage')} nativeMode="title" onBack={() => void navigate(-1)}>
      <div className="picture-page">
        <LazyBoundary>{children}</LazyBoundary>
      </div>
    </HeaderPage>
  );
}
