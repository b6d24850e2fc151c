import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Icon } from '~/ui/icons/Icon';
import './PlanFaq.css';

const IDS = ['1', '2', '3', '4', '5', '6', '7'];

/** Questions with their answers, of which one at most is open. */
export function PlanFaq() {
  const { t } = useTranslation();
  const [open, setOpen] = useState('');
  return (
    <section className="plan-faq">
      <h2>{t('SubscriptionFaqTitle')}</h2>
      {IDS.map((id) => (
        <div key={id} className={`plan-faq__entry${open === id ? ' is-open' : ''}`}>
          <button type="button" aria-expanded={open === id} onClick={() => setOpen(open === id ? '' : id)}>
            {t(`SubscriptionFaqQ${id}`)}
            <Icon name="down" size={16} />
          </button>
          {open === id && <p>{t(`SubscriptionFaqA${id}`)}</p>}
        </div>
      ))}
    </section>
  );
}
