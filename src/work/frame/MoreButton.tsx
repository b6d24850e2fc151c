import { translate } from '~/i18n/translate';
import { pressableWhen } from '~/ui/controls/pressableWhen';
import './MoreButton.css';

interface MoreButtonProps {
  label: string;
  isLoading?: boolean;
  disabled?: boolean;
  onClick: () => void;
}

/** At the end of a list whose next page comes when it is asked for. */
export const MoreButton = ({ label, isLoading = false, disabled = isLoading, onClick }: MoreButtonProps) => (
  <button type="button" className="orvex-work-more" {...pressableWhen(!disabled, onClick)}>
    {isLoading ? translate('work.loading') : label}
  </button>
);
