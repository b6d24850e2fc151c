import { useEffect, useEffectEvent, useState } from 'react';
import { ClientActionsSheet } from '~/chat/share/sheets/ClientActionsSheet';
import { hasSheetPage, openSheetPage } from '~/ui/sheet/openSheetPage';
import type { LinkClient } from '../linkClientApi';

interface ClientActionsProps {
  client: LinkClient;
  isOpen: boolean;
  onClose: () => void;
  onChanged: () => void;
}

/** The phone shows the same sheet over its own controls, with the client as he was when it opened. */
function PhoneActions({ client, onClose, onChanged }: Omit<ClientActionsProps, 'isOpen'>) {
  const answer = useEffectEvent(({ action, selection }: { action?: unknown; selection?: unknown }) => {
    const isChanged = action === 'select' && selection === 'client-updated';
    if (isChanged) onChanged();
    if (isChanged || action === 'close') onClose();
  });
  const [state] = useState(() => {
    const { name, remarkTargetId, consultationRelationshipId, remarkName, originalName, consultStatus } =
      client;
    return {
      kind: 'client-actions',
      name,
      client: { remarkTargetId, consultationRelationshipId, remarkName, originalName, consultStatus },
    };
  });
  useEffect(() => openSheetPage('orvexCreativeShare', state, (said) => answer(said)), [state]);
  return null;
}

/** What the advisor can do about a client, in a sheet. */
export function ClientActions({ isOpen, ...actions }: ClientActionsProps) {
  if (hasSheetPage('orvexCreativeShare')) return isOpen ? <PhoneActions {...actions} /> : null;
  return <ClientActionsSheet {...actions} visible={isOpen} name={actions.client.name} />;
}
