import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { Button } from '~/ui/controls/Button';
import { CenterDialog } from '~/ui/layer/CenterDialog';
import { markMarketAdsRead, STOP_POINT_NOTICE } from './marketAdsApi';
import './StopPointNotice.css';

interface StopPointNoticeProps {
  enabled: boolean;
  /** The service wants it shown until it is read. */
  unread: boolean;
  /** Only a preview: nothing is marked. */
  silent: boolean;
  onClose: () => void;
}

/** The daily points have ended, and how to gain others. */
export function StopPointNotice({ enabled, unread, silent, onClose }: StopPointNoticeProps) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const close = () => {
    onClose();
    if (unread && !silent) void markMarketAdsRead([STOP_POINT_NOTICE]);
  };
  const openRules = () => {
    close();
    void navigate('/personalCenter/point');
  };
  return (
    <CenterDialog
      popupClassName="stop-point-notice"
      className="stop-point-notice__card"
      label={t('StopPointNoticeTitle')}
      visible={enabled}
      onClose={close}
    >
      <h2>{t('StopPointNoticeTitle')}</h2>
      <p>{t('StopPointNoticeDescLine1')}</p>
      <p>{t('StopPointNoticeDescLine2')}</p>
      <Button kind="filled" className="is-primary" onClick={close}>
        {t('StopPointNoticeClose')}
      </Button>
      <button type="button" onClick={openRules}>
        {t('StopPointNoticeViewRules')}
      </button>
    </CenterDialog>
  );
}
