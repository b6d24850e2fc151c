import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import { assetsActions } from '~/chat/engine/store/assetsSlice';
import './HoldingsQuickPrompts.css';
import { HOLDINGS_QUICK_PROMPTS } from './quickPrompts';

/** Questions about the portfolio. A tap writes one into the expert's chat, where it can still be changed. */
export function HoldingsQuickPrompts() {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  return (
    <section>
      <h2 className="holdings-prompts__title">
        <span aria-hidden="true">✦</span> {t('assetsHoldingsQuickPromptsLabel')}
      </h2>
      <div className="holdings-prompts">
        {HOLDINGS_QUICK_PROMPTS.map(({ id, title, subtitle, tone, icon, prompt }) => (
          <button
            key={id}
            type="button"
            className="holdings-prompt"
            onClick={() => {
              trackEvent('assets.holdings.quickPrompt.click', { id, title });
              dispatch(assetsActions.injectInputDraft(prompt));
            }}
          >
            <span className={`holdings-prompt__icon is-${tone}`} aria-hidden="true">
              {icon}
            </span>
            <span className="holdings-prompt__text">
              <strong>{title}</strong>
              <span>{subtitle}</span>
            </span>
          </button>
        ))}
      </div>
    </section>
  );
}
