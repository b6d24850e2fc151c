import { useTranslation } from 'react-i18next';
import { useAgentChatMode } from '~/chat/composer/bar/useAgentChatMode';
import { AssetsChatBar } from '~/chat/embedded/AssetsChatBar';
import { AssetsChatSheet } from '~/chat/embedded/AssetsChatSheet';
import './ExpertOnSecurity.css';

/** The expert who is asked about the security on the screen. Whoever came from a chat goes on asking there instead. */
export function ExpertOnSecurity({ isActive }: { isActive: boolean }) {
  const { t } = useTranslation();
  useAgentChatMode();
  return (
    <>
      <div className="expert-on-security" />
      <AssetsChatBar source="stock-detail" expertTitle={t('assetsExpertStockDetail')} isActive={isActive} />
      <AssetsChatSheet isActive={isActive} />
    </>
  );
}
