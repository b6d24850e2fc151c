/*
 * Edits the digital human profile in a sheet. Typed texts are kept as changes on top of the
 * profile, and a chosen picture as a file with a local preview, so nothing is sent before saving.
 * Saving trims and checks the texts, uploads the picture if there is a new one, and then stores
 * the card with its address. Drafts survive a failed save and are dropped once the sheet has
 * closed.
 */
import { useEffect, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLatest } from '~/app/net/useLatest';
import {
  type DigitalHumanProfile,
  saveDigitalHumanProfile,
  uploadDigitalHumanAvatar,
} from '~/chat/partners/digitalHumanApi';
import { FormField } from '~/ui/controls/FormField';
import { failWhenLate } from '~/ui/load/failWhenLate';
import { FormSheet } from '~/ui/sheet/FormSheet';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { LinkClientAvatar } from '../clients/LinkClientAvatar';
import './DigitalHumanForm.css';

/**
 * The inputs are drawn from this list: what stands beside `name` and `label` is spread onto the
 * input. `isComplete` checks `maxLength` once more.
 */
const FIELDS = [
  { name: 'displayName', label: 'linkDigitalHumanName', maxLength: 30 },
  { name: 'organizationName', label: 'linkDigitalHumanOrganization', maxLength: 80 },
  { name: 'phone', label: 'linkDigitalHumanPhone', maxLength: 15, inputMode: 'numeric' },
] as const;

/**
 * Expects trimmed texts, as one of spaces alone would pass for a name. The phone may be empty;
 * otherwise it needs 5 to 15 digits, the upper limit coming from `FIELDS`: "138" fails,
 * "13800000000" passes.
 */
const isComplete = (card: DigitalHumanProfile): boolean =>
  card.displayName !== '' &&
  card.organizationName !== '' &&
  /^(\d{5,})?$/.test(card.phone) &&
  FIELDS.every(({ name, maxLength }) => card[name].length <= maxLength);

interface DigitalHumanFormProps {
  profile: DigitalHumanProfile;
  visible: boolean;
  onClose: () => void;
  onSaved: (profile: DigitalHumanProfile) => void;
}

/** Changes the card that clients see. */
export function DigitalHumanForm({ profile, visible, onClose, onSaved }: DigitalHumanFormProps) {
  const { t } = useTranslation();
  // Holds only the fields that were touched; the others keep following `profile`.
  const [changes, setChanges] = useState<Partial<DigitalHumanProfile>>({});
  const [picture, setPicture] = useState<File>();
  const preview = useMemo(() => picture && URL.createObjectURL(picture), [picture]);
  // An object URL keeps its file in memory until it is revoked, so each is given up when another
  // picture is chosen or the form goes away.
  useEffect(() => () => URL.revokeObjectURL(preview ?? ''), [preview]);
  const { busyId, run } = useBusyAction();
  const latest = useLatest();
  const isSaving = busyId !== null;
  const values = { ...profile, ...changes };

  // Runs after the sheet has closed, so the old texts don't come back while it is still in sight.
  const forget = () => {
    setChanges({});
    setPicture(undefined);
  };
  const store = async (card: DigitalHumanProfile) => {
    // Must be taken before the upload, since it is asked afterwards whether this save still
    // counts.
    const isWanted = latest();
    const avatarUrl = picture ? await uploadDigitalHumanAvatar(picture) : card.avatarUrl;
    // Somebody else's card would get it by now.
    if (!isWanted()) throw new Error('The advisor has gone');
    return saveDigitalHumanProfile({ ...card, avatarUrl });
  };
  const save = () => {
    // A copy, so that trimming leaves the inputs as they were typed when the check fails.
    const card = { ...values };
    for (const { name } of FIELDS) card[name] = card[name].trim();
    if (!isComplete(card)) {
      void showToast(t('linkDigitalHumanProfileInvalid'));
      return;
    }
    // Upload and save go in as one promise, so a failure of either ends in the same message.
    // `onError` doesn't close the sheet, and the advisor can try again.
    void run('save', () => failWhenLate(store(card)), {
      tell: () => void showToast(t('linkDigitalHumanProfileSaved')),
      onSuccess: (saved) => {
        // The new profile goes up before the sheet closes, so that the card beneath already shows
        // it.
        onSaved(saved);
        onClose();
      },
      onError: () => void showToast(t('linkDigitalHumanProfileSaveFailed')),
    });
  };

  return (
    <FormSheet
      title={t('linkDigitalHumanEdit')}
      visible={visible}
      onClose={onClose}
      afterClose={forget}
      isSaving={isSaving}
      save={{ label: t('linkDigitalHumanSave'), busyLabel: t('linkDigitalHumanSaving'), onClick: save }}
    >
      <label className="orvex-link-digital-human-card__picture">
        <input
          type="file"
          accept="image/*"
          className="orvex-unseen"
          disabled={isSaving}
          onChange={({ target }) => {
            // Has to be read before the reset below, which empties the list of files.
            const [file] = target.files ?? [];
            // The same file can be chosen again.
            target.value = '';
            // Without a file the picture chosen earlier stays.
            if (file) setPicture(file);
          }}
        />
        <LinkClientAvatar url={preview ?? profile.avatarUrl} name={values.displayName} />
        <span>{t('linkDigitalHumanChangeAvatar')}</span>
      </label>
      {FIELDS.map(({ name, label, ...field }) => (
        <FormField key={name} label={t(label)}>
          <input
            {...field}
            value={values[name]}
            disabled={isSaving}
            onChange={({ target }) => setChanges({ ...changes, [name]: target.value })}
          />
        </FormField>
      ))}
    </FormSheet>
  );
}
