/*
 * Turns a route into a chat: the path names the expert, and the query carries the meeting key or
 * the security as JSON. Meetings get a conversation component of their own, while the other
 * sources share AssetsChatView, both inside the same header.
 */
import { useTranslation } from 'react-i18next';
import { useParams, useSearchParams } from 'react-router';
import { recordOf, textOf } from '~/app/base/records/read';
import { isFloatingAssistant } from '~/app/host/isFloatingAssistant';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { useAgentChatMode } from '~/chat/composer/bar/useAgentChatMode';
import { HeaderPage } from '~/ui/header/HeaderPage';
import './AssetsChatPage.css';
import { AssetsChatView } from './AssetsChatView';
import type { StockContext } from './conversation/embeddedQuestion';
import { isEmbeddedSource, sourceInfo } from './conversation/embeddedSources';
import { MeetingConversation } from './meeting/MeetingConversation';

/** The security whose page the assistant floats over, as the host hands it on. */
function readStockContext(json: string | null): StockContext | null {
  // Malformed JSON ends in the catch as null, so a bad query value leaves the chat without a
  // handed-on security instead of breaking the page.
  try {
    const { zoltCode, name, contextBlock } = recordOf(JSON.parse(json ?? 'null'));
    if (typeof zoltCode !== 'string' || !zoltCode) return null;
    return {
      zoltCode,
      name: textOf(name) || zoltCode,
      contextBlock: typeof contextBlock === 'string' ? contextBlock : '',
    };
  } catch {
    return null;
  }
}

/** The chat with one expert as a page of its own. */
export function AssetsChatPage() {
  const { t } = useTranslation();
  const { source: named } = useParams();
  const [query] = useSearchParams();
  const leave = useStepBack();
  useAgentChatMode();
  // A missing or unknown name in the path falls back to the holdings expert.
  const source = isEmbeddedSource(named) ? named : 'holdings';
  const stockContext = query.get('stockContext');
  // Outside the floating assistant the query value is ignored. The code also becomes the view's
  // key below, so another security mounts a new view with state of its own.
  const stock = source === 'stock-detail' && isFloatingAssistant() ? readStockContext(stockContext) : null;
  return (
    <HeaderPage
      title={t(sourceInfo(source).titleKey)}
      onBack={leave}
      nativeMode="title"
      backgroundColor="var(--orvex-surface)"
      className="orvex-assets-detail"
    >
      {source === 'meeting' ? (
        <MeetingConversation meetingKey={query.get('meetingKey') ?? ''} />
      ) : (
        <AssetsChatView key={stock?.zoltCode ?? source} source={source} stockDetailOverride={stock} />
      )}
    </HeaderPage>
  );
}
