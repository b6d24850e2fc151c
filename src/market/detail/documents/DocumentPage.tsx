import { type ReactNode, useEffect } from 'react';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { tellHost } from '~/app/host/zlobject';
import { HeaderPage } from '~/ui/header/HeaderPage';
import './DocumentPage.css';

const showTabBar = (visible: boolean): void => {
  tellHost('setTabBarVisible', JSON.stringify({ visible }));
};

/** A document fills the screen: the host's tabs go while it is read. */
export function DocumentPage({ title, children }: { title: string; children: ReactNode }) {
  const leave = useStepBack();
  useEffect(() => {
    showTabBar(false);
    return () => showTabBar(true);
  }, []);
  return (
    <HeaderPage title={title} onBack={leave} backgroundColor="var(--orvex-surface)" className="document-page">
      {children}
    </HeaderPage>
  );
}
