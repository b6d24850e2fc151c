import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { CoCreateSheet } from './CoCreateSheet';
import './FeaturedTail.css';

/** After the last expert: an invitation to make up one's own. */
export function FeaturedTail() {
  const { t } = useTranslation();
  const [isOpen, setOpen] = useState(false);
  return (
    <aside className="orvex-expert-tail">
      <h3 className="orvex-expert-tail__title">{t('ExpertCoCreateTitle')}</h3>
      <p className="orvex-expert-tail__text">{t('ExpertCoCreateDescription')}</p>
      <Button kind="filled" isSmall onClick={() => setOpen(true)}>
        {t('ExpertCoCreateAction')}
      </Button>
      <CoCreateSheet visible={isOpen} onClose={() => setOpen(false)} />
    </aside>
  );
}
