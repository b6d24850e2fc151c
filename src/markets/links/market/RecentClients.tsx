import { useTranslation } from 'react-i18next';
import { useOpenPage } from '~/app/host/navigation/useOpenPage';
import { trackLinkAction } from '~/app/host/tracking/trackLinkAction';
import { ListRow } from '~/ui/controls/ListRow';
import { showToast } from '~/ui/showToast';
import { useToday } from '~/ui/useToday';
import { formatLinkActivityTime } from '../clients/formatLinkActivityTime';
import { LinkClientAvatar } from '../clients/LinkClientAvatar';
import type { ClientActivity } from './latestConversations';
import './linkPanels.css';

/** Clients by what they asked last; a tap opens that conversation. */
export function RecentClients({ rows }: { rows: readonly ClientActivity[] }) {
  const { t } = useTranslation();
  useToday();
  const { openPage } = useOpenPage();
  const open = ({ client: { name, userId }, latest: { a2aRecordId, recordId } }: ClientActivity) => {
    trackLinkAction('recentClient');
    if (!a2aRecordId) {
      void showToast(t('linkClientsRecordNotFound'));
      return;
    }
    const query = new URLSearchParams({ contextId: a2aRecordId, from: 'linkClient' });
    if (name) query.set('clientName', name);
    if (userId !== undefined) query.set('clientUserId', String(userId));
    openPage(`/link/records/${encodeURIComponent(recordId)}`, {
      independent: true,
      nativePath: `/zoltGPT?${query}`,
    });
  };
  return (
    <ul className="link-panel__rows">
      {rows.map((row) => {
        const { client, latest } = row;
        return (
          <li key={client.id}>
            <ListRow
              picture={<LinkClientAvatar url={client.avatarUrl} name={client.name} />}
              title={client.name}
              description={latest.title || latest.lastQuestion || t('linkClientsUntitledConversation')}
              value={formatLinkActivityTime(latest.updateTimeMills)}
              onClick={() => open(row)}
            />
          </li>
        );
      })}
    </ul>
  );
}
