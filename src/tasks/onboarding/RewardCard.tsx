/*
 * Draws the confetti and, over it in the markup, a card with picture, title and one button. What
 * the button does is left to onAction. Children go inside the card ahead of the picture, which is
 * where NewbieRewardPopup puts its closing cross.
 */
import { type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { createConfettiPieces } from './createConfettiPieces';
import reward from './reward.svg';
import './reward.css';

/** The newcomer's points under falling confetti. */
export function RewardCard({ onAction, children }: { onAction: () => void; children?: ReactNode }) {
  const { t } = useTranslation();
  // The function itself is passed, not its result, so React calls it for the first render only and
  // later redraws keep the same pieces.
  const [pieces] = useState(createConfettiPieces);
  return (
    <>
      <div className="orvex-newbie-reward__confetti" aria-hidden>
        {pieces.map(({ id, isRound, style }) => (
          <i
            key={id}
            className={`orvex-newbie-reward__confetti-piece${isRound ? ' is-round' : ''}`}
            style={style}
          />
        ))}
      </div>
      <div className="orvex-newbie-reward__card">
        {children}
        <div className="orvex-newbie-reward__image">
          <img src={reward} alt="" />
          <div className="orvex-newbie-reward__image-fade" />
          <h2 className="orvex-newbie-reward__title">{t('onboardingRewardTitle')}</h2>
        </div>
        <Button kind="filled" className="orvex-newbie-reward__action" onClick={onAction}>
          {t('onboardingRewardAction')}
        </Button>
      </div>
    </>
  );
}
