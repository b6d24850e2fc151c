import { recordOf, textOf } from '~/app/base/records/read';
import type { SheetBodyProps } from '~/ui/sheet/sheetBodies';
import { ProfileEditorSheet } from './ProfileEditorSheet';

interface HostRequest {
  requestId?: unknown;
  profile?: unknown;
}

/** The profile's sheet in a page of the host's own: the page below says who it is about, and hears what was saved. */
export function HostProfileSheet({ data, onAction, ...sheet }: SheetBodyProps<HostRequest>) {
  const { displayName, avatarUrl } = recordOf(data.profile);
  return (
    <ProfileEditorSheet
      {...sheet}
      standalone
      requestId={textOf(data.requestId)}
      profile={{ displayName: textOf(displayName), avatarUrl: textOf(avatarUrl) }}
      onSaved={(patch) => onAction({ name: 'saved', payload: patch })}
    />
  );
}
