import { useTranslation } from 'react-i18next';
import type { SectionProps } from '../../frame/SectionProps';
import { BulletinsCard } from '../../registry/BulletinsCard';

const TEXTS = { empty: 'assetsEmpty', error: 'assetsError' };
const WORDS = 'assetsStockDetailMustReadBulletin';

/** What a company has announced last, or its last reports. */
export function MustReadBulletinsSection(
  props: Pick<SectionProps, 'zoltCode'> & Partial<Pick<SectionProps, 'onItemClick'>>,
) {
  const { t } = useTranslation();
  const { zoltCode, onItemClick } = props;
  return (
    <BulletinsCard
      title={t(`${WORDS}Title`)}
      words={WORDS}
      texts={TEXTS}
      zoltCode={zoltCode}
      onItemClick={onItemClick}
    />
  );
}
