import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { readStoredJson, writeStoredJson } from '~/app/base/records/storedJson';
import { IconButton } from '~/ui/controls/IconButton';
import './ExpertRoster.css';
import { useDaysLeft } from './useDaysLeft';

interface ExpertRosterProps {
  onboardCount: number;
  /** Seats that are still open. */
  enrouteCount: number;
  /** When voting for them ends, by the reader's own clock. */
  deadline: string;
  onExpiredChange: (isExpired: boolean) => void;
}

const NOTICE_KEY = 'orvex:expert-vote-notice-closed';

/** How many experts there are, how many come, and how long they can be voted for. */
export function ExpertRoster({ onboardCount, enrouteCount, deadline, onExpiredChange }: ExpertRosterProps) {
  const { t } = useTranslation();
  const days = useDaysLeft(deadline);
  const [isNoticeClosed, setNoticeClosed] = useState(() => readStoredJson(NOTICE_KEY, '') === deadline);
  const isExpired = days === 0;
  useEffect(() => onExpiredChange(isExpired), [isExpired, onExpiredChange]);

  const closeNotice = () => {
    setNoticeClosed(true);
    writeStoredJson(NOTICE_KEY, deadline);
  };
  return (
    <section className="orvex-expert-roster">
      <div className="orvex-expert-roster__row">
        <div>
          <h2 className="orvex-expert-roster__title">{t('ExpertRosterTitle')}</h2>
          <p className="orvex-expert-roster__progress">
            {t('ExpertRosterProgress', { onboard: onboardCount, next: enrouteCount })}
          </p>
        </div>
        <p className="orvex-expert-roster__deadline">
          {isExpired ? (
            t('ExpertRosterDeadlineEnded')
          ) : (
            <>
              {t('ExpertRosterDeadlineLabel')}{' '}
              <span className="orvex-expert-roster__days">
                <b>{days}</b> {t('ExpertRosterDeadlineUnitDay')}
              </span>
            </>
          )}
        </p>
      </div>
      {!isExpired && !isNoticeClosed && (
        <div className="orvex-expert-roster__notice">
          <p>{t('ExpertRosterDeadlineExtended')}</p>
          <IconButton icon="close" label={t('ExpertRosterDeadlineExtendedClose')} onClick={closeNotice} />
        </div>
      )}
    </section>
  );
}
