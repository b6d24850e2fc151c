import { type FormEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { TextField } from '~/ui/controls/TextField';
import './ExpertReserveBench.css';
import { useExpertWish } from './useExpertWish';

/** Whoever misses an expert names him here. */
export function ExpertReserveBench() {
  const { t } = useTranslation();
  const [name, setName] = useState('');
  const { send, isSending } = useExpertWish('nominate', () => setName(''));
  const nominate = (event: FormEvent) => {
    event.preventDefault();
    if (name.trim()) send(t('ExpertReserveFeedbackContent', { name: name.trim() }));
  };
  return (
    <form className="orvex-expert-reserve" onSubmit={nominate}>
      <p className="orvex-expert-reserve__title">{t('ExpertReserveFogTitle')}</p>
      <p className="orvex-expert-reserve__text">{t('ExpertReserveFogDescription')}</p>
      <div className="orvex-expert-reserve__field">
        <TextField
          value={name}
          maxLength={50}
          aria-label={t('ExpertReservePlaceholder')}
          placeholder={t('ExpertReservePlaceholder')}
          enterKeyHint="send"
          readOnly={isSending}
          onChange={({ target }) => setName(target.value)}
        />
        <Button type="submit" kind="filled" disabled={!name.trim()} isBusy={isSending}>
          {t(isSending ? 'ExpertReserveSubmitting' : 'ExpertReserveSubmit')}
        </Button>
      </div>
      <p className="orvex-expert-reserve__tip">{t('ExpertReserveTip')}</p>
    </form>
  );
}
