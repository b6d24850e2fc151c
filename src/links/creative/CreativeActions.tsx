/*
 * Draws the remake and share buttons of a creative. It keeps no state: the parent does the work in
 * the callbacks and says through `isSharing` when a share is being prepared. Meanwhile the share
 * button is marked busy and changes its label, while the remake button stays as it is.
 */
import { useTranslation } from 'react-i18next';
import { LineIcon } from '~/ui/icons/LineIcon';
import { pressableWhen } from '~/ui/controls/pressableWhen';
import './CreativeActions.css';

/** Two squares, the front one with a plus. */
const REMAKE =
  'M11 8.5h7a2.5 2.5 0 0 1 2.5 2.5v7a2.5 2.5 0 0 1-2.5 2.5h-7A2.5 2.5 0 0 1 8.5 18v-7A2.5 2.5 0 0 1 11 8.5ZM14.5 12v5M12 14.5h5M15.5 5.5a2 2 0 0 0-2-2H6A2.5 2.5 0 0 0 3.5 6v7.5a2 2 0 0 0 2 2';
/** Three linked dots. */
const SHARE =
  'M3.5 12a2.5 2.5 0 1 0 5 0a2.5 2.5 0 1 0-5 0M15.5 5.5a2.5 2.5 0 1 0 5 0a2.5 2.5 0 1 0-5 0M15.5 18.5a2.5 2.5 0 1 0 5 0a2.5 2.5 0 1 0-5 0M8.2 10.8l7.6-4.1M8.2 13.2l7.6 4.1';

interface CreativeActionsProps {
  /**
   * Goes negated to `pressableWhen` together with `onShare`, so that a second tap doesn't start
   * another share while the first is being prepared.
   */
  isSharing: boolean;
  onRemake: () => void;
  onShare: () => void;
}

/** What an advisor can do with a creative. */
export function CreativeActions({ isSharing, onRemake, onShare }: CreativeActionsProps) {
  const { t } = useTranslation();
  return (
    <div className="orvex-link-creative-detail__actions">
      <button type="button" className="orvex-link-creative-detail__btn" onClick={onRemake}>
        <LineIcon path={REMAKE} />
        <span className="orvex-link-creative-detail__action-label">{t('linkActionRemake')}</span>
      </button>
      <button
        type="button"
        className="orvex-link-creative-detail__btn"
        aria-busy={isSharing}
        {...pressableWhen(!isSharing, onShare)}
      >
        <LineIcon path={SHARE} />
        <span className="orvex-link-creative-detail__action-label">
          {t(isSharing ? 'linkCustomerSharePreparing' : 'linkActionShare')}
        </span>
      </button>
    </div>
  );
}
