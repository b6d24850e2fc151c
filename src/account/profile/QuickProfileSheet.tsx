import { type FormEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { getAccountScope } from '~/app/net/accountScope';
import { refusalWords } from '~/app/net/refusalWords';
import { Button } from '~/ui/controls/Button';
import { FormField } from '~/ui/controls/FormField';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { useKeyboardInset } from '~/ui/useKeyboardInset';
import { updateCachedUserProfile, type UserProfile } from '../service/userProfileCache';
import { InvitationField } from './InvitationField';
import { PortraitPicker } from './PortraitPicker';
import { MAX_NAME_LENGTH, profilePatch } from './profilePatch';
import { saveProfile, uploadPortrait } from './saveProfile';
import './QuickProfileSheet.css';

interface QuickProfileProps {
  profile: UserProfile;
  onClose: () => void;
}

/** Each part has a button of its own, and goes its own way: none waits for another. */
function QuickProfile({ profile: { displayName, avatarUrl }, onClose }: QuickProfileProps) {
  const { t } = useTranslation();
  const naming = useBusyAction();
  const picturing = useBusyAction();
  const binding = useBusyAction();
  const [typed, setTyped] = useState<string>();
  const name = typed ?? displayName;
  const newName = name.trim();

  const savePortrait = (file: File) => {
    const scope = getAccountScope();
    const send = async () => {
      const avatar = await uploadPortrait(file, scope);
      await saveProfile({ avatar }, scope);
      return avatar;
    };
    void picturing.run('portrait', send, {
      tell: (avatar) => {
        updateCachedUserProfile(profilePatch({ avatar }));
        void showToast(t('MyAccountAvatarUpdateSuccess'), { icon: 'success' });
      },
      onError: () => void showToast(t('MyAccountAvatarUploadFailed'), { icon: 'fail' }),
    });
  };
  const saveName = (event: FormEvent) => {
    event.preventDefault();
    if (!newName) void showToast(t('MyAccountUserNameEmpty'));
    if (!newName || newName === displayName) return;
    void naming.run('name', () => saveProfile({ name: newName }, getAccountScope()), {
      tell: () => {
        updateCachedUserProfile(profilePatch({ name: newName }));
        void showToast(t('MyAccountUserNameUpdateSuccess'), { icon: 'success' });
      },
      onSuccess: onClose,
      onError: (error) => void showToast(refusalWords(error) || t('MyAccountUserNameUpdateFailed')),
    });
  };

  return (
    <div className="my-account__name-popup">
      <PortraitPicker
        address={avatarUrl}
        name={name}
        isBusy={picturing.busyId !== null}
        onCropped={savePortrait}
      />
      <form className="profile-editor__line" onSubmit={saveName}>
        <FormField label={t('MyAccountUserNameLabel')}>
          <input
            autoComplete="off"
            maxLength={MAX_NAME_LENGTH}
            placeholder={t('MyAccountEditUserNamePlaceholder')}
            disabled={naming.busyId !== null}
            value={name}
            onChange={({ target }) => setTyped(target.value)}
          />
        </FormField>
        <Button type="submit" isBusy={naming.busyId !== null} disabled={!newName || newName === displayName}>
          {t('MyAccountEditUserNameConfirm')}
        </Button>
      </form>
      <InvitationField action={binding} />
    </div>
  );
}

/** Closes at any time: what is under way goes on, and still says how it ended. */
export function QuickProfileSheet({ visible, ...profile }: QuickProfileProps & { visible: boolean }) {
  const { t } = useTranslation();
  const { bottom } = useKeyboardInset(visible);
  const title = t('MyAccountEditProfileTitle');
  return (
    <BottomSheet title={title} visible={visible} onClose={profile.onClose} keepsContent>
      <SheetHeading title={title} closeLabel={t('151548')} onClose={profile.onClose} />
      <div style={{ marginBottom: bottom }}>
        <QuickProfile {...profile} />
      </div>
    </BottomSheet>
  );
}
