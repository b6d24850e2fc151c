import { useTranslation } from 'react-i18next';
import { useNavigate, useSearchParams } from 'react-router';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { Icon } from '~/ui/icons/Icon';
import { StatusPanel } from '~/ui/StatusPanel';
import { subscriptionDate } from './subscriptionDate';
import type { SubscriptionState } from './subscriptionState';

const OUTCOMES: Partial<Record<string, string>> = { success: 'Success', cancelled: 'Cancel' };

/** How a change of the membership has ended, as the address says. */
export function ResultView({ state }: { state: SubscriptionState }) {
  const { t } = useTranslation();
  const language = useAppLanguage();
  const navigate = useNavigate();
  const [query] = useSearchParams();
  const outcome = OUTCOMES[query.get('status') ?? ''] ?? 'Signing';
  const date = subscriptionDate(state.currentPeriodEnd, language);
  return (
    <StatusPanel
      picture={<Icon name={outcome === 'Cancel' ? 'minus' : 'check'} size={40} />}
      isHeading
      title={t(`SubscriptionResult${outcome}Title`)}
      text={t(`SubscriptionResult${outcome}Desc`, { date })}
      actions={[
        {
          label: t('SubscriptionResultManage'),
          primary: true,
          onClick: () => void navigate('/personalCenter/subscription/manage'),
        },
        {
          label: t('SubscriptionResultBack'),
          onClick: () => void navigate('/personalCenter/subscription'),
        },
      ]}
    />
  );
}
