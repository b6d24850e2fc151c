import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { StatusPanel } from '~/ui/StatusPanel';

/** Some hosts are still opening the drawer when they are first told. */
const AGAIN_MS = 350;

const close = () =>
  void window.webkit?.messageHandlers?.orvexAssistantDrawer?.postMessage?.({ action: 'close' });

/** Meetings no longer stand in the phone's drawer: it is sent away, and says where they are should it stay. */
export function NativeMeetingDrawer() {
  const { t } = useTranslation();
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    const closeTwice = () => {
      close();
      clearTimeout(timer);
      timer = setTimeout(close, AGAIN_MS);
    };
    closeTwice();
    window.addEventListener('meeting:drawer-refresh', closeTwice);
    return () => {
      clearTimeout(timer);
      window.removeEventListener('meeting:drawer-refresh', closeTwice);
    };
  }, []);
  return (
    <StatusPanel
      title={t('meeting.navigation.moved')}
      actions={[{ label: t('meeting.navigation.back'), onClick: close }]}
    />
  );
}
