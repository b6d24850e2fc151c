import { type FormEvent, useId, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { getAccountScope } from '~/app/net/accountScope';
import { refusalWords } from '~/app/net/refusalWords';
import { Button } from '~/ui/controls/Button';
import { FormField } from '~/ui/controls/FormField';
import { showToast } from '~/ui/showToast';
import type { BusyActionRunner } from '~/ui/useBusyAction';
import { updateCachedUserProfile } from '../service/userProfileCache';
import { InvitationField } from './InvitationField';
import { PortraitPicker } from './PortraitPicker';
import type { ProfileEditorSheetProps } from './ProfileEditorSheet';
import { MAX_NAME_LENGTH, profilePatch } from './profilePatch';
import { saveProfile, uploadPortrait } from './saveProfile';
import './ProfileForm.css';

interface ProfileFormProps extends Pick<ProfileEditorSheetProps, 'profile' | 'onSaved' | 'onClose'> {
  action: BusyActionRunner;
  hostRequestId?: string;
}

export function ProfileForm({ profile = {}, hostRequestId, action, onSaved, onClose }: ProfileFormProps) {
  const { t } = useTranslation();
  const { busyId, run } = action;
  const formId = useId();
  const present = profile.displayName || profile.name || '';
  /** Nothing until the user has typed: the profile may still be on its way, and what stands there a makeshift. */
  const [typed, setTyped] = useState<string>();
  const [portrait, setPortrait] = useState<File>();
  /** Where the portrait lies already, when only the rest of the last try has failed. */
  const uploaded = useRef('');
  const name = typed ?? present;

  const save = (event: FormEvent) => {
    event.preventDefault();
    const newName = name.trim();
    if (!newName) {
      void showToast(t('MyAccountUserNameEmpty'));
      return;
    }
    const scope = getAccountScope();
    const patch: { name?: string; avatar?: string } =
      typed === undefined || newName === present ? {} : { name: newName };
    let isUploading = false;
    const send = async () => {
      if (portrait) {
        isUploading = !uploaded.current;
        uploaded.current ||= await uploadPortrait(portrait, scope);
        isUploading = false;
        patch.avatar = uploaded.current;
      }
      if (Object.keys(patch).length) await saveProfile(patch, scope);
    };
    void run('save', send, {
      tell: () => {
        if (!Object.keys(patch).length) return;
        const change = profilePatch(patch);
        updateCachedUserProfile(change);
        onSaved?.(change);
        void showToast(t('MyProfileSaved'), { icon: 'success' });
      },
      onSuccess: onClose,
      onError: (error) => {
        const reason = isUploading ? t('MyAccountAvatarUploadFailed') : refusalWords(error);
        void showToast(reason || t('MyProfileSaveFailed'), { icon: 'fail' });
      },
    });
  };

  return (
    <>
      <div className="profile-editor">
        <PortraitPicker
          address={profile.avatarUrl || profile.avatar}
          file={portrait}
          name={name}
          disabled={busyId === 'save'}
          hostRequestId={hostRequestId}
          onCropped={(file) => {
            uploaded.current = '';
            setPortrait(file);
          }}
        />
        <form id={formId} onSubmit={save}>
          <FormField label={t('MyAccountUserNameLabel')}>
            <input
              id="profile-name"
              autoComplete="off"
              maxLength={MAX_NAME_LENGTH}
              placeholder={t('MyAccountEditUserNamePlaceholder')}
              disabled={busyId === 'save'}
              value={name}
              onChange={({ target }) => setTyped(target.value)}
            />
          </FormField>
          <p className="profile-editor__hint">{t('MyProfileSaveHint')}</p>
        </form>
        <InvitationField action={action} />
      </div>
      <footer className="profile-editor__foot">
        <Button className="profile-editor__cancel" disabled={busyId !== null} onClick={onClose}>
          {t('151548')}
        </Button>
        <Button
          type="submit"
          form={formId}
          kind="filled"
          className="profile-editor__save"
          isBusy={busyId === 'save'}
          disabled={busyId === 'bind' || !name.trim()}
        >
          {t('MyProfileSave')}
        </Button>
      </footer>
    </>
  );
}
