import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StatusPanel } from '~/ui/StatusPanel';
import './NewBuildNotice.css';

const ENTRY = /\/static\/js\/index\.\w+\.js/;

/** Whether the server has another build than the one that runs here. */
async function isReplaced(): Promise<boolean> {
  const response = await fetch(window.location.pathname, { cache: 'no-store' });
  const served = ENTRY.exec(await response.text())?.[0];
  return !!served && !document.head.innerHTML.includes(served);
}

/**
 * After a deployment the files that an open page has yet to load may be gone for good: only loading the page anew helps.
 * When, is for the reader to say: nobody else knows what he would lose.
 */
export function NewBuildNotice() {
  const { t } = useTranslation();
  const [isShown, setShown] = useState(false);
  useEffect(() => {
    const check = ({ target, filename, error }: ErrorEvent) => {
      // A script that runs is there, however often it fails.
      if (error && !(error instanceof SyntaxError)) return;
      const { src, href } = target as HTMLScriptElement & HTMLLinkElement;
      // Some servers send their start page for a file that is gone, which then fails as a script.
      if (!/\/static\/(js|css)\//.test(`${filename} ${src} ${href}`)) return;
      isReplaced().then((isOld) => isOld && setShown(true), console.error);
    };
    // What doesn't load tells nobody above it.
    window.addEventListener('error', check, true);
    return () => window.removeEventListener('error', check, true);
  }, []);

  return (
    isShown && (
      <div className="new-build">
        <StatusPanel
          role="alert"
          title={t('newBuild')}
          actions={[
            { label: t('composer.closeTip'), onClick: () => setShown(false) },
            { label: t('refresh'), onClick: () => window.location.reload(), primary: true },
          ]}
        />
      </div>
    )
  );
}
