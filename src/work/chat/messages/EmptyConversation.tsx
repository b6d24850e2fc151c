import { useTranslation } from 'react-i18next';
import { Icon } from '~/ui/icons/Icon';
import { StatusPanel } from '~/ui/StatusPanel';

export function EmptyConversation() {
  const { t } = useTranslation();
  return (
    <StatusPanel
      picture={<Icon name="newChat" size={48} strokeWidth={1.2} />}
      title={t('work.noConversationTitle')}
      text={t('work.noConversationDescription')}
    />
  );
}
