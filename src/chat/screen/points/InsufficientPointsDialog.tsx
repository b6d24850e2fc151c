import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { Icon } from '~/ui/icons/Icon';
import { useModal } from '~/ui/layer/useModal';
import './InsufficientPointsDialog.css';

interface InsufficientPointsDialogProps {
  onClose: () => void;
  onRecharge: () => void;
  /** Its points come from an administrator. */
  isEnterprise?: boolean;
}

/** Says why a question didn't go out. */
export function InsufficientPointsDialog({
  onClose,
  onRecharge,
  isEnterprise = false,
}: InsufficientPointsDialogProps) {
  const { t } = useTranslation();
  const modal = useModal({ label: t('InsufficientPointsTitle'), onClose });
  return (
    <div className="insufficient-points-dialog" role="presentation">
      <div className="insufficient-points-dialog__mask" onClick={onClose} />
      <div {...modal} className="insufficient-points-dialog__card">
        <div className="insufficient-points-dialog__header">
          <h2 className="insufficient-points-dialog__title">{t('InsufficientPointsTitle')}</h2>
          <button
            type="button"
            className="insufficient-points-dialog__close"
            aria-label={t('InsufficientPointsClose')}
            onClick={onClose}
          >
            <Icon name="close" />
          </button>
        </div>
        <p className="insufficient-points-dialog__desc">
          {t(isEnterprise ? 'EnterpriseInsufficientPointsDesc' : 'InsufficientPointsDesc')}
        </p>
        <div className="insufficient-points-dialog__actions">
          <Button
            kind="filled"
            className="insufficient-points-dialog__primary"
            onClick={isEnterprise ? onClose : onRecharge}
          >
            {t(isEnterprise ? 'EnterpriseInsufficientPointsConfirm' : 'GoRecharge')}
          </Button>
        </div>
      </div>
    </div>
  );
}
