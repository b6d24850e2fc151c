import { type CSSProperties, type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Icon } from '~/ui/icons/Icon';
import './MetricFigures.css';

interface MetricFiguresProps {
  figures: readonly { key: string; label: string; value: ReactNode }[];
  /** So many show at first sight, the others behind a tap; without it all of them do. */
  first?: number;
}

/** What a day or a period brought, three figures in a row. */
export function MetricFigures({ figures, first = figures.length }: MetricFiguresProps) {
  const { t } = useTranslation();
  const [isOpen, setIsOpen] = useState(false);
  const shown = figures.slice(0, isOpen ? undefined : first).map(({ key, label, value }) => (
    <span key={key} className="metric-figures__figure">
      <span>{label}</span>
      <b>{value}</b>
    </span>
  ));
  if (first >= figures.length) return <div className="metric-figures">{shown}</div>;
  return (
    <button
      type="button"
      className="metric-figures"
      title={t(isOpen ? 'assetsFundMetricsCollapse' : 'assetsFundMetricsExpand')}
      aria-expanded={isOpen}
      onClick={() => setIsOpen(!isOpen)}
    >
      {shown}
      <Icon
        name="down"
        size={16}
        className="metric-figures__more"
        style={{ '--turn': isOpen ? '180deg' : '0deg' } as CSSProperties}
      />
    </button>
  );
}
