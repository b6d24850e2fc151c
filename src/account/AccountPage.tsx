import type { ReactNode } from 'react';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { HeaderPage } from '~/ui/header/HeaderPage';
import './AccountPage.css';

interface AccountPageProps {
  title: string;
  /** Tells its styles from those of the others. */
  name: string;
  children: ReactNode;
}

/** A screen of the user's own corner: a title bar that leads one step back, and a body with air around it. */
export const AccountPage = ({ title, name, children }: AccountPageProps) => (
  <HeaderPage title={title} onBack={useStepBack()} className={`my-account my-account--${name}`}>
    <div className="my-account__content">{children}</div>
  </HeaderPage>
);
