import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { isRecord } from '~/app/base/records/read';
import { getAccountScope, isAccountScopeReadable } from '~/app/net/accountScope';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { hasSheetPage, useSheetPage } from '~/ui/sheet/useSheetPage';
import { showToast } from '~/ui/showToast';
import { updateCachedUserProfile, type UserProfile } from '../service/userProfileCache';

const ProfileEditorSheet = lazyComponent(() =>
  import('../profile/ProfileEditorSheet').then((m) => m.ProfileEditorSheet),
);

interface ProfileEditorProps {
  profile: UserProfile;
  onClose: () => void;
}

/** The phone shows the sheet over its own controls, and takes it away as soon as it has something to tell. */
function PhoneEditor({ profile: { displayName, avatarUrl }, onClose }: ProfileEditorProps) {
  const { t } = useTranslation();
  const [scope] = useState(getAccountScope);
  const state = { kind: 'profile-editor', profile: { displayName, avatarUrl } };
  useSheetPage('orvexRemake', state, ({ action, selection, profile }) => {
    const isSaved = selection === 'profile-updated';
    if (isSaved && isRecord(profile) && isAccountScopeReadable(scope)) {
      updateCachedUserProfile(profile);
      void showToast(t('MyProfileSaved'), { icon: 'success' });
    }
    if (isSaved || action === 'close') onClose();
  });
  return null;
}

/** Changes name and picture, in the best way that the phone has. */
export function ProfileEditor({ isOpen, ...editor }: ProfileEditorProps & { isOpen: boolean }) {
  /** Until the sheet is out of sight. */
  const [isHere, setIsHere] = useState(false);
  if (hasSheetPage('orvexRemake')) return isOpen && <PhoneEditor {...editor} />;
  if (isOpen && !isHere) setIsHere(true);
  const leave = () => {
    setIsHere(false);
    editor.onClose();
  };
  return (
    <LazyPart onClose={leave}>
      {isHere && <ProfileEditorSheet {...editor} visible={isOpen} afterClose={leave} />}
    </LazyPart>
  );
}
