import type { ReactNode } from 'react';
import { Card } from '~/ui/cards/Card';
import { ListRow } from '~/ui/controls/ListRow';
import { ChevronRightIcon } from '../my/ChevronRightIcon';
import './SettingsRow.css';

interface SettingsRowProps {
  label: string;
  value?: string;
  /** What it names is switched on. */
  isEnabled?: boolean;
  /** It leads nowhere. */
  isPlain?: boolean;
  onClick: () => void;
}

export const SettingsRow = ({ label, value, isEnabled, isPlain = false, onClick }: SettingsRowProps) => (
  <ListRow
    className="settings-overview__row"
    title={label}
    value={
      <>
        {value && (
          <span className={`settings-overview__value${isEnabled ? ' settings-overview__enabled' : ''}`}>
            {value}
          </span>
        )}
        {!isPlain && <ChevronRightIcon />}
      </>
    }
    onClick={onClick}
  />
);

/** Rows that belong together. */
export const SettingsSection = ({ title, children }: { title?: string; children: ReactNode }) => (
  <section className="settings-overview__section">
    {title && <h2 className="settings-overview__title">{title}</h2>}
    <Card className="settings-overview__rows">{children}</Card>
  </section>
);
