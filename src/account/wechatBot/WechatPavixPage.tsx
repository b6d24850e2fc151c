/*
 * Draws the page for the WeChat bot from what useWechatBot reports. The status decides first
 * between a wait, an error and the facts; the facts then decide between an invitation to bind and
 * the cards for a bot that exists. The bind dialog stands beside these cards, and closing it has
 * the facts read again. All of this state belongs to one owner and starts anew with another.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { Button } from '~/ui/controls/Button';
import { LoadState } from '~/ui/load/LoadState';
import { StatusPanel } from '~/ui/StatusPanel';
import { AccountPage } from '../AccountPage';
import { BotStatusCard } from './BotStatusCard';
import { SupportCard } from './support/SupportCard';
import { useSupportCodeSave } from './support/useSupportCodeSave';
import { WxUpgradePanel } from './upgrade/WxUpgradePanel';
import { useWechatBot } from './useWechatBot';
import { WxBindDialog } from './WxBindDialog';
import './WechatPavixPage.css';

function WechatBot() {
  const { t } = useTranslation();
  // Opens the dialog and is also passed to useWechatBot, which thus knows while the dialog is
  // open.
  const [isBinding, setBinding] = useState(false);
  const { status, facts, restart, upgrade, refresh, reload } = useWechatBot(isBinding);
  // The phone may still be at it while the cards come and go.
  const support = useSupportCodeSave();
  const bind = () => setBinding(true);

  // The order matters: the facts are looked at only when the status is neither loading nor failed.
  const draw = () => {
    if (status === 'loading') {
      return (
        <Card>
          <LoadState of={{ status, retry: reload }} waiting="Loading..." />
        </Card>
      );
    }
    if (status === 'failed') {
      return (
        <Card>
          <StatusPanel
            role="alert"
            title={t('wx-bot.settings.error.title')}
            text={t('wx-bot.settings.error.desc')}
            actions={[{ label: t('Retry'), onClick: reload }]}
          />
        </Card>
      );
    }
    // A binding under way counts like a bound bot here, so its status card shows although isBound
    // is still false.
    if (!facts.isBound && !facts.isBinding) {
      return (
        <>
          <Card>
            <StatusPanel
              title={t('wx-bot.settings.unbound.title')}
              text={t('wx-bot.settings.unbound.desc')}
              actions={[{ label: t('wx-bot.settings.unbound.action'), onClick: bind, primary: true }]}
            />
          </Card>
          <SupportCard {...support} />
        </>
      );
    }
    // A restart needs a bound bot with an instance and none already running. While isRestarting is
    // true the button is barred and its label says so.
    const canRestart = facts.isBound && facts.hasInstance && !facts.isRestarting;
    return (
      <>
        <BotStatusCard facts={facts} restartWords={restart.words} onUnbound={refresh}>
          <WxUpgradePanel version={upgrade.version} facts={facts} onUpgrade={upgrade.start} />
        </BotStatusCard>
        <Card className="wechat-pavix__trouble">
          <SectionHeader
            title={t('wx-bot.settings.troubleshoot.title')}
            hint={t('wx-bot.settings.troubleshoot.desc')}
          />
          <p>{t('wx-bot.settings.troubleshoot.hint')}</p>
          <div>
            <Button onClick={bind}>{t('wx-bot.bindNew')}</Button>
            <Button disabled={!canRestart} onClick={restart.start}>
              {t(`wx-bot.settings.action.${facts.isRestarting ? 'restarting' : 'restart'}`)}
            </Button>
          </div>
        </Card>
        <SupportCard {...support} />
      </>
    );
  };
  // The dialog stands outside draw(), so it stays mounted when the cards behind it change, for
  // instance from loading to failed, and the binding in it goes on.
  return (
    <div className="wechat-pavix">
      {draw()}
      <WxBindDialog
        visible={isBinding}
        onClose={() => {
          // Refreshed at every close, whether or not anything was bound, because the page isn't
          // told how the dialog ended.
          setBinding(false);
          refresh();
        }}
      />
    </div>
  );
}

/** Orvex in WeChat: the bot that answers there, its bond with the reader's account, and its service in the cloud. */
export function WechatPavixPage() {
  const { t } = useTranslation();
  // Used as the key below: another owner makes React mount WechatBot afresh, which drops an open
  // dialog and its other state.
  const owner = useOwnerKey();
  return (
    <AccountPage title={t('wx-bot.title')} name="wechat">
      <WechatBot key={owner} />
    </AccountPage>
  );
}
