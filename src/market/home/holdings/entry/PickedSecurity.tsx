import { useTranslation } from 'react-i18next';
import { IconButton } from '~/ui/controls/IconButton';
import './PickedSecurity.css';

interface PickedSecurityProps {
  security: { code: string; name: string };
  /** Goes back to the search. */
  onDrop: () => void;
}

export function PickedSecurity({ security, onDrop }: PickedSecurityProps) {
  const { t } = useTranslation();
  return (
    <div className="holdings-picked">
      <div className="holdings-picked__text">
        <strong>{security.name}</strong>
        <span>{security.code}</span>
      </div>
      <IconButton icon="search" label={t('assetsHoldingsAddSearchPlaceholder')} onClick={onDrop} />
    </div>
  );
}
