import { useTranslation } from 'react-i18next';
import { Card } from '~/ui/cards/Card';
import { Placeholder } from '~/ui/load/Placeholder';
import './BusinessCard.css';

/** Stands where a section's code is on its way; as high as the section usually is, so that the next one stays away. */
export function SectionPlaceholder({ height }: { height?: number }) {
  const { t } = useTranslation();
  return (
    <Card
      className="orvex-assets-stock-detail__section"
      role="status"
      aria-label={t('assetsLoading')}
      style={{ minHeight: height }}
    >
      <Placeholder kind="lines" count={2} />
    </Card>
  );
}
