/*
 * Draws the groups it is given, one section for each letter, and opens a client's page from a row;
 * no groups draw nothing. It neither loads nor sorts: ClientsPanel passes groups made from a
 * sorted list. ClientsPanel also finds the section to scroll to by its aria-label, so that label
 * must stay exactly the letter.
 */
import { useTranslation } from 'react-i18next';
import { useOpenPage } from '~/app/host/navigation/useOpenPage';
import { trackLinkAction } from '~/app/host/tracking/trackLinkAction';
import { ListRow } from '~/ui/controls/ListRow';
import type { groupContactsByLetter } from '../clients/groupContactsByLetter';
import { LinkClientAvatar } from '../clients/LinkClientAvatar';
import type { LinkClient } from '../linkClientApi';
import './ClientBook.css';
import './linkPanels.css';

/** All clients, as in an address book. */
export function ClientBook({ groups }: { groups: ReturnType<typeof groupContactsByLetter<LinkClient>> }) {
  const { t } = useTranslation();
  const { openPage } = useOpenPage();
  // readClient puts the client's id where a relationship id is lacking, and getCachedLinkClient
  // looks up either. Encoding keeps the id a single segment of the path.
  const open = ({ relationshipId }: LinkClient) => {
    trackLinkAction('allClient');
    openPage(`/link/clients/${encodeURIComponent(relationshipId)}`, { independent: true });
  };
  return groups.map(({ letter, clients }) => (
    <section key={letter} aria-label={letter} className="client-book__group">
      <h2>{letter}</h2>
      <ul className="link-panel__rows">
        {clients.map((client) => (
          <li key={client.id}>
            <ListRow
              picture={<LinkClientAvatar url={client.avatarUrl} name={client.name} />}
              title={client.name}
              value={client.consultStatus === 'UNBOUND' && t('linkClientTerminated')}
              onClick={() => open(client)}
            />
          </li>
        ))}
      </ul>
    </section>
  ));
}
