import { useTranslation } from 'react-i18next';
import type { Fields } from '~/app/base/records/read';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { useBusyAction } from '~/ui/useBusyAction';
import { useKeyboardInset } from '~/ui/useKeyboardInset';
import { ProfileForm } from './ProfileForm';
import './ProfileEditorSheet.css';

export interface ProfileEditorSheetProps {
  visible: boolean;
  /** What stands there at the beginning. */
  profile?: { displayName?: string; name?: string; avatarUrl?: string; avatar?: string };
  /** The sheet fills a page of the host's own. */
  standalone?: boolean;
  /** By which the host knows that page. */
  requestId?: string;
  onClose: () => void;
  afterClose?: () => void;
  /** Gets what has changed of the profile on this device. */
  onSaved?: (patch: Fields) => void;
}

/** Name and picture, saved together, and whose invitation one has followed. It stays open while anything is under way. */
export function ProfileEditorSheet({
  visible,
  standalone = false,
  requestId = '',
  onClose,
  afterClose,
  ...form
}: ProfileEditorSheetProps) {
  const { t } = useTranslation();
  const action = useBusyAction(onClose);
  const inset = useKeyboardInset(visible, standalone);
  const title = t('MyAccountEditProfileTitle');
  const isLocked = action.busyId !== null;
  return (
    <BottomSheet
      title={title}
      className="creative-share-sheet"
      visible={visible}
      onClose={onClose}
      afterClose={afterClose}
      isLocked={isLocked}
    >
      <div
        className="profile-editor-sheet"
        style={{ maxHeight: inset.maxHeight, marginBottom: inset.bottom, paddingBottom: inset.paddingBottom }}
      >
        <SheetHeading title={title} closeLabel={t('151548')} onClose={onClose} isLocked={isLocked} />
        <ProfileForm
          {...form}
          hostRequestId={standalone ? requestId : undefined}
          action={action}
          onClose={onClose}
        />
      </div>
    </BottomSheet>
  );
}
