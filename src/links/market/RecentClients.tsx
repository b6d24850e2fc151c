/*
 * Draws a row for each client in the order given, with its latest conversation beside it. A tap is
 * tracked first and then opens that conversation, or ends in a toast if there is no id to open it
 * by.
 */
import { useTranslation } from 'react-i18next';
import { useOpenPage } from '~/app/host/navigation/useOpenPage';
import { trackLinkAction } from '~/app/host/tracking/trackLinkAction';
import { ListRow } from '~/ui/controls/ListRow';
import { showToast } from '~/ui/showToast';
import { useToday } from '~/ui/useToday';
import { clientConversationPath } from '../clients/clientConversationPath';
import { formatLinkActivityTime } from '../clients/formatLinkActivityTime';
import { LinkClientAvatar } from '../clients/LinkClientAvatar';
import type { ClientActivity } from './latestConversations';
import './linkPanels.css';

/** Clients by what they asked last; a tap opens that conversation. */
export function RecentClients({ rows }: { rows: readonly ClientActivity[] }) {
  const { t } = useTranslation();
  useToday();
  const { openPage } = useOpenPage();
  const open = ({ client, latest }: ClientActivity) => {
    trackLinkAction('recentClient');
    // The native path is built from this id, so without it nothing is opened, not even by the web
    // path.
    if (!latest.a2aRecordId) {
      void showToast(t('linkClientsRecordNotFound'));
      return;
    }
    // The web path goes by `recordId`, the native one by the client and `a2aRecordId`. Encoding
    // keeps a slash or question mark within the id from cutting the path short.
    openPage(`/link/records/${encodeURIComponent(latest.recordId)}`, {
      independent: true,
      nativePath: clientConversationPath(client, latest.a2aRecordId),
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
