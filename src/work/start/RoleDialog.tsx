import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { Icon } from '~/ui/icons/Icon';
import { useHasLargeText } from '~/ui/useTextScale';
import { WORK_ROLES, type WorkRole } from '../data/records/workRoles';
import './RoleDialog.css';
import portrait from './roleSelectionAssistant.svg';

/** Introduces Orvex and asks for the user's kind of work. */
export function RoleDialog({ onChoose }: { onChoose: (role: WorkRole) => void }) {
  const { t } = useTranslation();
  const [picked, setPicked] = useState<WorkRole>();
  const [isConfirmed, setIsConfirmed] = useState(false);
  const isLarge = useHasLargeText();
  return (
    <section className="orvex-work-role-dialog" aria-labelledby="orvex-work-role-title">
      <div className="orvex-work-role-media">
        <img src={portrait} alt={t('work.rolePortraitAlt')} draggable={false} />
        <p>
          <small>Zolt Orvex</small>
          <strong>{t('work.rolePortraitTitle')}</strong>
          <span>{t('work.rolePortraitSubtitle')}</span>
        </p>
      </div>
      {picked && isConfirmed ? (
        <div className="orvex-work-role-content is-success" role="status">
          <Icon name="check" size={32} />
          <h2 id="orvex-work-role-title">{t('work.roleSuccessTitle')}</h2>
          <p>
            {t('work.roleSelected')} <strong>{t(`work.roleOption.${picked}`)}</strong>
            <br />
            {t('work.roleReady')}
          </p>
          <Button kind="filled" onClick={() => onChoose(picked)}>
            {t('work.roleEnter')} <span aria-hidden="true">→</span>
          </Button>
          <Button onClick={() => setIsConfirmed(false)}>{t('work.roleBack')}</Button>
        </div>
      ) : (
        <form
          className="orvex-work-role-content"
          onSubmit={(event) => {
            event.preventDefault();
            setIsConfirmed(true);
          }}
        >
          <h2 id="orvex-work-role-title">{t('work.roleTitle')}</h2>
          <p id="orvex-work-role-subtitle">{t('work.roleSubtitle')}</p>
          <fieldset className={`orvex-work-role-grid ${isLarge ? 'is-large' : ''}`}>
            <legend className="orvex-unseen">{t('work.roleLegend')}</legend>
            {WORK_ROLES.map((role) => (
              <label key={role} className={role === picked ? 'is-selected' : undefined}>
                <input
                  type="radio"
                  name="work-role"
                  className="orvex-unseen"
                  checked={role === picked}
                  onChange={() => setPicked(role)}
                />
                {t(`work.roleOption.${role}`)}
                {role === picked && <Icon name="check" size={16} />}
              </label>
            ))}
          </fieldset>
          <footer className="orvex-work-role-actions">
            <Button kind="filled" type="submit" disabled={!picked}>
              {t('work.roleStart')} <span aria-hidden="true">→</span>
            </Button>
            <Button onClick={() => onChoose('other')}>{t('work.roleSkip')}</Button>
          </footer>
        </form>
      )}
    </section>
  );
}
