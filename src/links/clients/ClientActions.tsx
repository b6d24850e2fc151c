import { ClientActionsSheet } from '~/chat/share/sheets/ClientActionsSheet';
import { hasSheetPage, useSheetPage } from '~/ui/sheet/useSheetPage';
import type { LinkClient } from '../linkClientApi';

interface ClientActionsProps {
  client: LinkClient;
  isOpen: boolean;
  onClose: () => void;
  onChanged: () => void;
}

/** The phone shows the same sheet over its own controls, with the client as he was when it opened. */
function PhoneActions({ client, onClose, onChanged }: Omit<ClientActionsProps, 'isOpen'>) {
  const { name, remarkTargetId, consultationRelationshipId, remarkName, originalName, consultStatus } =
    client;
  const state = {
    kind: 'client-actions',
    name,
    client: { remarkTargetId, consultationRelationshipId, remarkName, originalName, consultStatus },
  };
  useSheetPage('orvexCreativeShare', state, ({ action, selection }) => {
    const isChanged = action === 'select' && selection === 'client-updated';
    if (isChanged) onChanged();
    if (isChanged || action === 'close') onClose();
  });
  return null;
}

/** What the advisor can do about a client, in a sheet. */
export function ClientActions({ isOpen, ...actions }: ClientActionsProps) {
  if (hasSheetPage('orvexCreativeShare')) return isOpen ? <PhoneActions {...actions} /> : null;
  return <ClientActionsSheet {...actions} visible={isOpen} name={actions.client.name} />;
}
