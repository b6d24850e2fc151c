import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { TextArea } from '~/ui/controls/TextArea';
import { LineIcon } from '~/ui/icons/LineIcon';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { showToast } from '~/ui/showToast';
import { CANCELLATION_REASONS, type CancellationReason } from './cancellationReasons';
import './CancellationSheet.css';

const MAX_LETTERS = 500;
const LEAST_LETTERS = 5;

interface CancellationSheetProps {
  visible: boolean;
  isSubmitting: boolean;
  /** Gets the reason in words for the service. */
  onSubmit: (reason: string) => void;
  onClose: () => void;
}

/** Why the account is to go. It can't be closed while that is under way. */
export function CancellationSheet({ visible, ...form }: CancellationSheetProps) {
  const { t } = useTranslation();
  const title = t('MyAccountCancellationReasonTitle');
  return (
    <BottomSheet title={title} visible={visible} onClose={form.onClose} isLocked={form.isSubmitting}>
      <SheetHeading title={title} onClose={form.onClose} isLocked={form.isSubmitting} />
      <CancellationForm {...form} />
    </BottomSheet>
  );
}

function CancellationForm({ isSubmitting, onSubmit, onClose }: Omit<CancellationSheetProps, 'visible'>) {
  const { t } = useTranslation();
  const [reason, setReason] = useState<CancellationReason>();
  const [description, setDescription] = useState('');
  const submit = () => {
    const words = description.trim();
    if (!reason) void showToast(t('MyAccountCancellationReasonMissing'));
    else if (words.length < LEAST_LETTERS) void showToast(t('MyAccountCancellationReasonMinDesc'));
    else onSubmit(`[${t(`MyAccountCancellationReason_${reason}`)}] ${words}`);
  };
  return (
    <div className="cancellation-form">
      <h3>
        {t('MyAccountCancellationReasonTypeLabel')} <i>*</i>
      </h3>
      <div className="cancellation-form__reasons">
        {CANCELLATION_REASONS.map(({ id, path }) => (
          <button
            key={id}
            type="button"
            className={id === reason ? 'is-active' : undefined}
            aria-pressed={id === reason}
            disabled={isSubmitting}
            onClick={() => setReason(id)}
          >
            <LineIcon path={path} strokeWidth="1.7" />
            {t(`MyAccountCancellationReason_${id}`)}
          </button>
        ))}
      </div>
      <h3>
        <label htmlFor="cancellation-description">{t('MyAccountCancellationReasonDescLabel')}</label> <i>*</i>
      </h3>
      <TextArea
        id="cancellation-description"
        rows={4}
        maxLength={MAX_LETTERS}
        placeholder={t('MyAccountCancellationReasonPlaceholder')}
        disabled={isSubmitting}
        value={description}
        onChange={setDescription}
      />
      <footer className="cancellation-form__actions">
        <Button disabled={isSubmitting} onClick={onClose}>
          {t('MyAccountCancellationCancel')}
        </Button>
        <Button kind="dangerous" disabled={isSubmitting} onClick={submit}>
          {t(isSubmitting ? 'MyAccountCancellationSubmitting' : 'MyAccountCancellationSubmit')}
        </Button>
      </footer>
    </div>
  );
}
