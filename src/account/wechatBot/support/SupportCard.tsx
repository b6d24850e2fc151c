import { useTranslation } from 'react-i18next';
import { CUSTOMER_SERVICE_LINK } from '~/app/base/settings';
import { Card } from '~/ui/cards/Card';
import { Button } from '~/ui/controls/Button';
import { QrCode } from '~/ui/pictures/QrCode';
import './SupportCard.css';
import type { SupportCodeSave } from './useSupportCodeSave';

/** The way to people who help. */
export function SupportCard({ isSaving, isSaved, save }: SupportCodeSave) {
  const { t } = useTranslation();
  return (
    <Card className="wechat-support">
      <QrCode text={CUSTOMER_SERVICE_LINK} label="Customer Service QR Code" size={112} />
      <div className="wechat-support__text">
        <h2>{t('wx-bot.settings.troubleshoot.contact')}</h2>
        <p>{t('wx-bot.settings.troubleshoot.scan')}</p>
        <Button isSmall isBusy={isSaving} onClick={save}>
          {t(isSaved ? 'wx-bot.dialog.savedQr' : 'wx-bot.dialog.saveQr')}
        </Button>
      </div>
    </Card>
  );
}
