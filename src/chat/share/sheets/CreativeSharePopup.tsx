import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import './creativeSheets.css';

interface CreativeSharePopupProps {
  visible: boolean;
  creative: { name?: string; description?: string };
  /** The host is being asked. */
  sharing?: boolean;
  onClose: () => void;
  onShare: (target: 'friend' | 'timeline') => void;
  afterClose?: () => void;
}

/** Asks where a page for clients is to be sent. */
export function CreativeSharePopup({
  visible,
  creative,
  sharing = false,
  onClose,
  onShare,
  afterClose,
}: CreativeSharePopupProps) {
  const { t } = useTranslation();
  return (
    <BottomSheet
      title={t('shareTo')}
      className="creative-share-sheet"
      panelClassName="orvex-link-creative-detail__share-popup"
      visible={visible}
      onClose={onClose}
      afterClose={afterClose}
    >
      <div
        onClick={({ target }) => {
          if (!(target as Element).closest('button')) onClose();
        }}
      >
        <SheetHeading title={t('shareTo')} closeLabel={t('linkDigitalHumanCancel')} onClose={onClose} />
        <div className="creative-share-sheet__content">
          <h3>{creative.name}</h3>
          <p>{creative.description || t('linkMarketNoDescription')}</p>
          <div className="creative-share-sheet__actions">
            <Button disabled={sharing} onClick={() => onShare('friend')}>
              {t('linkCustomerShareFriend')}
            </Button>
            <Button disabled={sharing} onClick={() => onShare('timeline')}>
              {t('linkCustomerShareTimeline')}
            </Button>
          </div>
        </div>
      </div>
    </BottomSheet>
  );
}
