import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { trackLinkAction } from '~/app/host/tracking/trackLinkAction';
import { endLinkConsultation, renameLinkClient, restoreLinkConsultation } from '~/links/linkClientActions';
import { BrandLoading } from '~/ui/BrandLoading';
import { Button } from '~/ui/controls/Button';
import { ListRow } from '~/ui/controls/ListRow';
import { TextField } from '~/ui/controls/TextField';
import { Icon } from '~/ui/icons/Icon';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import type { SheetClient } from './CreativeSheetRequest';
import './creativeSheets.css';

const REMARK_LENGTH = 30;
const shorten = (remark: string) => [...remark].slice(0, REMARK_LENGTH).join('');

type Step = 'menu' | 'rename' | 'restore' | 'terminate';

const HEADINGS = {
  rename: 'linkClientRename',
  restore: 'linkClientRestore',
  terminate: 'linkClientTerminate',
} as const;

interface ClientActionsSheetProps {
  visible: boolean;
  name: string;
  client?: SheetClient;
  onClose: () => void;
  afterClose?: () => void;
  onChanged: () => void;
}

/** What an advisor can do about a client: call him otherwise, end the service of the digital human, or restore it. */
export function ClientActionsSheet({
  visible,
  name,
  client = {},
  onClose,
  afterClose,
  onChanged,
}: ClientActionsSheetProps) {
  const { t } = useTranslation();
  const { remarkTargetId = '', consultationRelationshipId = '', remarkName, originalName } = client;
  const [step, setStep] = useState<Step>('menu');
  const [remark, setRemark] = useState('');
  const [wasVisible, setWasVisible] = useState(false);
  if (visible !== wasVisible) {
    setWasVisible(visible);
    if (visible) {
      setStep('menu');
      setRemark(remarkName || name || originalName || '');
    }
  }
  const { busyId, run } = useBusyAction(onClose);
  const isBusy = busyId !== null;

  const begin = (next: Step) => {
    if (next === 'rename' || next === 'terminate') trackLinkAction(next);
    setStep(next);
  };
  const send = () => {
    if (step === 'rename') {
      trackLinkAction('renameConfirm');
      return renameLinkClient(remarkTargetId, remark);
    }
    if (step === 'restore') return restoreLinkConsultation(consultationRelationshipId);
    trackLinkAction('terminateConfirm');
    return endLinkConsultation(consultationRelationshipId);
  };
  const submit = () =>
    void run('submit', send, {
      tell: () => void showToast(t('linkClientSaved')),
      onSuccess: () => {
        onChanged();
        onClose();
      },
      onError: (error) => {
        console.error('Client could not be changed', error);
        void showToast(t('linkClientSaveFailed'));
      },
    });

  const next = client.consultStatus === 'UNBOUND' ? 'restore' : 'terminate';
  const title = step === 'menu' ? name : t(HEADINGS[step]);
  return (
    <BottomSheet
      title={title}
      className="creative-share-sheet"
      panelClassName="orvex-client-actions"
      visible={visible}
      isLocked={isBusy}
      onClose={onClose}
      afterClose={afterClose}
    >
      <SheetHeading title={title} isLocked={isBusy} onClose={onClose} />
      <div className="creative-share-sheet__content">
        {step === 'menu' &&
          (['rename', next] as const).map((one) => (
            <ListRow
              key={one}
              title={t(HEADINGS[one])}
              value={<Icon name="next" size={16} />}
              onClick={() => begin(one)}
            />
          ))}
        {step === 'rename' && (
          <>
            <TextField
              aria-label={t('linkClientRename')}
              placeholder={originalName || name}
              value={remark}
              disabled={isBusy}
              onChange={({ target, nativeEvent }) =>
                // The letters that an input method composes are more than the word that comes of them.
                setRemark((nativeEvent as InputEvent).isComposing ? target.value : shorten(target.value))
              }
              onCompositionEnd={({ currentTarget }) => setRemark(shorten(currentTarget.value))}
            />
            <p>{t('linkClientRemarkHint')}</p>
          </>
        )}
        {step === 'restore' && <p>{t('linkClientRestoreConfirm', { name })}</p>}
        {step === 'terminate' && <p>{t('linkClientTerminateConfirm', { name })}</p>}
        <div className="creative-share-sheet__actions">
          <Button disabled={isBusy} onClick={() => (step === 'menu' ? onClose() : setStep('menu'))}>
            {t('linkDigitalHumanCancel')}
          </Button>
          {step !== 'menu' && (
            <Button kind={step === 'terminate' ? 'dangerous' : 'filled'} disabled={isBusy} onClick={submit}>
              {isBusy && <BrandLoading compact />}
              {!isBusy && t(step === 'terminate' ? 'linkClientConfirmTerminate' : 'linkClientConfirm')}
            </Button>
          )}
        </div>
      </div>
    </BottomSheet>
  );
}
