import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { TextArea } from '~/ui/controls/TextArea';
import { TextField } from '~/ui/controls/TextField';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { showToast } from '~/ui/showToast';
import './CoCreateSheet.css';
import { EXPERT_CATEGORIES, type ExpertCategory } from './expertSeats';
import { useExpertWish } from './useExpertWish';

interface Idea {
  role?: ExpertCategory;
  /** In the user's own words, when none of the roles is meant. */
  ownRole: string;
  useCase: string;
}

const noIdea: Idea = { ownRole: '', useCase: '' };

const labelOf = (role: ExpertCategory) => `ExpertCoCreateRoleOption${role[0].toUpperCase()}${role.slice(1)}`;

/** A user describes the expert that he would like to have. What he has written stays when the sheet closes. */
export function CoCreateSheet({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { t } = useTranslation();
  const [idea, setIdea] = useState(noIdea);
  const { send, isSending } = useExpertWish('cocreate', () => {
    setIdea(noIdea);
    onClose();
  });
  const { role, ownRole, useCase } = idea;
  const submit = () => {
    const wanted = role === 'custom' ? ownRole.trim() : role && t(labelOf(role));
    if (!wanted) return void showToast(t('ExpertCoCreateValidation'));
    const purpose = useCase.trim() || t('ExpertCoCreatePayloadNone');
    return send(`${t('ExpertCoCreatePayloadRole')}${wanted}\n${t('ExpertCoCreatePayloadUseCase')}${purpose}`);
  };
  const title = t('ExpertCoCreateDialogTitle');
  return (
    <BottomSheet title={title} visible={visible} onClose={onClose} isLocked={isSending}>
      <SheetHeading title={title} closeLabel={t('sheet.close')} onClose={onClose} isLocked={isSending} />
      <div className="orvex-co-create">
        <fieldset className="orvex-co-create__roles">
          <legend>{t('ExpertCoCreateRoleLabel')}</legend>
          {EXPERT_CATEGORIES.map((category) => (
            <label key={category}>
              <input
                type="radio"
                name="expert-role"
                checked={role === category}
                onChange={() => setIdea({ ...idea, role: category })}
              />
              <span>{t(labelOf(category))}</span>
            </label>
          ))}
        </fieldset>
        {role === 'custom' && (
          <TextField
            value={ownRole}
            maxLength={50}
            aria-label={t('ExpertCoCreateRoleCustomLabel')}
            placeholder={t('ExpertCoCreateRoleCustomPlaceholder')}
            onChange={({ target }) => setIdea({ ...idea, ownRole: target.value })}
          />
        )}
        <p className="orvex-co-create__label" id="expert-use-case">
          {t('ExpertCoCreateUseCaseLabel')}
          <span>{t('ExpertCoCreateOptional')}</span>
        </p>
        <TextArea
          value={useCase}
          maxLength={300}
          rows={3}
          aria-labelledby="expert-use-case"
          placeholder={t('ExpertCoCreateUseCasePlaceholder')}
          onChange={(text) => setIdea({ ...idea, useCase: text })}
        />
        <Button kind="filled" className="orvex-co-create__submit" isBusy={isSending} onClick={submit}>
          {t(isSending ? 'ExpertCoCreateSubmitting' : 'ExpertCoCreateSubmit')}
        </Button>
      </div>
    </BottomSheet>
  );
}
