/*
 * Shows the bot's state and, while it is bound, offers to end the bond. The words for the state
 * come from the facts or from a restart that is under way. Unbinding goes through useBusyAction,
 * with a question beforehand and a toast for either outcome. The card changes no facts itself: it
 * tells its parent through onUnbound.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { confirm } from '~/ui/confirm';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { botDetail } from './botDetail';
import type { BotFacts } from './botFacts';
import './BotStatusCard.css';
import { wxBotApi } from './wxBotApi';

interface BotStatusCardProps {
  facts: BotFacts;
  /** How far a restart is that was asked for here. */
  restartWords: string;
  /**
   * Runs after a successful unbinding; the page passes its refresh here, so that the facts are
   * read again.
   */
  onUnbound: () => void;
  /** What closes the card. */
  children: ReactNode;
}

/** How the bot and WeChat stand to each other, and the end of that. */
export function BotStatusCard({ facts, restartWords, onUnbound, children }: BotStatusCardProps) {
  const { t } = useTranslation();
  const { run } = useBusyAction();
  // Words about a restart go before those drawn from the facts. If both are empty, the detail line
  // is left out.
  const detail = restartWords || botDetail(facts);

  // Handed to the header only while facts.isBound holds, so an unbound bot has no such action.
  const unbind = () =>
    void run('unbind', wxBotApi.unbindBot, {
      confirm: () =>
        confirm({
          title: t('wx-bot.unbind'),
          content: t('wx-bot.unbindConfirm'),
          confirmText: t('wx-bot.unbind'),
          cancelText: t('151548'),
          isDangerous: true,
        }),
      tell: () => void showToast(t('wx-bot.unbindSuccess')),
      onSuccess: onUnbound,
      onError: () => void showToast(t('wx-bot.error')),
    });

  return (
    <Card className="wechat-status">
      <SectionHeader
        title={t('wx-bot.settings.bound.title')}
        hint={t('wx-bot.settings.bound.desc')}
        action={facts.isBound ? { label: t('wx-bot.settings.action.unbind'), onClick: unbind } : undefined}
      />
      <div role="status">
        <p className="wechat-status__row">
          <span>{t('wx-bot.settings.bindingLabel')}</span>
          <strong className={facts.isRestarting ? 'is-restarting' : ''}>
            {t(`wx-bot.status.${facts.state}`)}
          </strong>
        </p>
        {detail && <p className="wechat-status__detail">{detail}</p>}
      </div>
      {children}
    </Card>
  );
}
