import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import type { ScreenProps } from '~/app/base/RouteEntry';
import { useOpenPage } from '~/app/host/navigation/useOpenPage';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { IconButton } from '~/ui/controls/IconButton';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { useScrollPlace } from '~/ui/useReturnState';
import { ExpertOnSecurity } from './ExpertOnSecurity';
import './SecurityPage.css';

interface SecurityPageProps extends ScreenProps {
  title: string;
  subtitle?: string;
  /** What kind of security it is. */
  template: string;
  /** The expert loads behind the price. */
  hasExpert?: boolean;
  children: ReactNode;
}

/** The title of a security, the way to others, and the expert who answers questions about it. */
export function SecurityPage({
  title,
  subtitle,
  template,
  hasExpert = true,
  pageActive = true,
  preserveChatSession = false,
  children,
}: SecurityPageProps) {
  const { t } = useTranslation();
  const stepBack = useStepBack();
  const { openPage } = useOpenPage();
  return (
    <HeaderPage
      title={title}
      subtitle={subtitle}
      onBack={stepBack}
      enabled={pageActive}
      hasOwnHeader={preserveChatSession}
      nativeMode="title"
      className="security-page"
      bodyRef={useScrollPlace('security')}
      rightAction={
        <IconButton
          icon="search"
          label={t('assetsSecuritySearchTitle')}
          onClick={() => openPage('/assets/search', { independent: true })}
        />
      }
    >
      <div data-stock-detail-template={template}>{children}</div>
      {hasExpert && !preserveChatSession && <ExpertOnSecurity isActive={pageActive} />}
    </HeaderPage>
  );
}
