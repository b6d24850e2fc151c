import { useTranslation } from 'react-i18next';
import { ListRow } from '~/ui/controls/ListRow';
import './HoldingsGuide.css';

const HOLDINGS_GUIDE_CARDS = [
  {
    kind: 'manual',
    icon: '\u2328\uFE0F',
    titleKey: 'assetsHoldingsGuideManualTitle',
    descriptionKey: 'assetsHoldingsGuideManualDesc',
  },
  {
    kind: 'preview',
    icon: '🧭',
    titleKey: 'assetsHoldingsGuidePreviewTitle',
    descriptionKey: 'assetsHoldingsGuidePreviewDesc',
  },
  {
    kind: 'simulated',
    icon: '🚀',
    titleKey: 'assetsHoldingsGuideSimulatedTitle',
    descriptionKey: 'assetsHoldingsGuideSimulatedDesc',
  },
] as const;

type GuideChoice = (typeof HOLDINGS_GUIDE_CARDS)[number]['kind'];

interface HoldingsGuideProps {
  onSelect: (kind: GuideChoice) => void;
  onUpload: () => void;
  onWalkthrough: () => void;
}

const picture = (sign: string) => (
  <span className="holdings-guide__icon" aria-hidden="true">
    {sign}
  </span>
);

/** Ways to a first portfolio. */
export function HoldingsGuide({ onSelect, onUpload, onWalkthrough }: HoldingsGuideProps) {
  const { t } = useTranslation();
  return (
    <div className="holdings-guide">
      <ListRow
        className="holdings-guide__upload"
        picture={picture('📎')}
        title={t('assetsHoldingsGuideUploadTitle')}
        description={t('assetsHoldingsGuideUploadDesc')}
        onClick={onUpload}
      />
      <h2 className="holdings-guide__title">{t('assetsHoldingsGuideTitle')}</h2>
      {HOLDINGS_GUIDE_CARDS.map(({ kind, icon, titleKey, descriptionKey }) => (
        <ListRow
          key={kind}
          className="holdings-guide__card"
          picture={picture(icon)}
          title={t(titleKey)}
          description={t(descriptionKey)}
          onClick={() => onSelect(kind)}
        />
      ))}
      <button type="button" className="holdings-guide__walkthrough" onClick={onWalkthrough}>
        ✦ {t('assetsHoldingsGuideWalkthrough')}
      </button>
    </div>
  );
}
