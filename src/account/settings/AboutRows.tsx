import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { useOpenPage } from '~/app/host/navigation/useOpenPage';
import { getVersionTopThree } from '~/app/host/hostUser';
import { getAppVersion } from '~/app/net/appVersion';
import { SettingsRow } from './SettingsRow';

/** So many taps on the version lead to the test centre. */
const HIDDEN_TAPS = 20;

const DOCUMENTS = [
  ['/personalCenter/legal/user', 'MyAccountUserAgreement'],
  ['/personalCenter/legal/privacy', 'MySettingsPrivacyPolicy'],
];

/** What the application promises, and which one it is. */
export function AboutRows() {
  const { t } = useTranslation();
  const { openPage } = useOpenPage();
  const navigate = useNavigate();
  const taps = useRef(0);
  const [version] = useState(getVersionTopThree);
  const [h5Version, setH5Version] = useState('--');
  useEffect(() => {
    let isShown = true;
    void getAppVersion().then((text) => isShown && setH5Version(text));
    return () => {
      isShown = false;
    };
  }, []);

  const countTap = () => {
    taps.current = (taps.current + 1) % HIDDEN_TAPS;
    if (!taps.current) void navigate('/personalCenter/test');
  };
  return (
    <>
      {DOCUMENTS.map(([path, labelKey]) => (
        <SettingsRow
          key={path}
          label={t(labelKey)}
          onClick={() => openPage(path, { independent: true, nativePath: `${path}?orvexNativeEntry=1` })}
        />
      ))}
      <SettingsRow
        isPlain
        label={t('MyAccountVersion')}
        value={t('MyAccountVersionValue', { version, h5Version })}
        onClick={countTap}
      />
    </>
  );
}
