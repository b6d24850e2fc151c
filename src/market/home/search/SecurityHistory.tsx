import { type CSSProperties, useLayoutEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { Icon } from '~/ui/icons/Icon';
import type { SecurityHistoryEntry } from '~/market/data/api/securitySearchHistory';
import './SecuritySearchPage.css';

interface SecurityHistoryProps {
  title: string;
  entries: readonly SecurityHistoryEntry[];
  onOpen: (entry: SecurityHistoryEntry) => void;
  onClear?: () => void;
  /** Shows two rows until the reader wants more. */
  isFolded?: boolean;
}

const ROWS = 2;

/** How high the first rows of a box with chips are; 0 when there are no others. */
function heightOfFirstRows(box: HTMLElement): number {
  const chips = Array.from(box.children).filter((chip) => chip instanceof HTMLElement);
  const tops = [...new Set(chips.map((chip) => chip.offsetTop))].sort((a, b) => a - b);
  if (tops.length <= ROWS) return 0;
  const lastRow = chips.filter((chip) => chip.offsetTop === tops[ROWS - 1]);
  return Math.max(...lastRow.map((chip) => chip.offsetTop + chip.offsetHeight)) - tops[0];
}

function useFolding(isFolded: boolean) {
  const box = useRef<HTMLDivElement>(null);
  const [height, setHeight] = useState(0);
  const [isExpanded, setIsExpanded] = useState(false);
  useLayoutEffect(() => {
    if (!isFolded || !box.current) return undefined;
    const chips = box.current;
    const measure = () => {
      const next = heightOfFirstRows(chips);
      setHeight(next);
      if (!next) setIsExpanded(false);
    };
    measure();
    window.addEventListener('resize', measure);
    return () => window.removeEventListener('resize', measure);
  }, [isFolded]);
  return { box, height, isExpanded, toggle: () => setIsExpanded(!isExpanded) };
}

/** Securities that the reader has met before; nothing when there are none. */
export function SecurityHistory({ entries, ...section }: SecurityHistoryProps) {
  return entries.length > 0 && <Section entries={entries} {...section} />;
}

function Section({ title, entries, onOpen, onClear, isFolded = false }: SecurityHistoryProps) {
  const { t } = useTranslation();
  const { box, height, isExpanded, toggle } = useFolding(isFolded);
  const isCut = height > 0 && !isExpanded;
  return (
    <section className="orvex-security-search__section">
      <SectionHeader
        title={title}
        action={onClear && { label: t('assetsSecuritySearchClearHistory'), onClick: onClear }}
      />
      <div
        ref={box}
        className={`orvex-security-search__chips ${isCut ? 'is-cut' : ''}`}
        style={{ '--history-collapsed-height': `${height}px` } as CSSProperties}
      >
        {entries.map((entry) => (
          <button key={entry.code} type="button" onClick={() => onOpen(entry)}>
            {entry.name}
          </button>
        ))}
      </div>
      {height > 0 && (
        <button
          type="button"
          className="orvex-security-search__fold"
          aria-expanded={isExpanded}
          aria-label={t(`assetsSecuritySearchBrowse${isExpanded ? 'Collapse' : 'Expand'}`)}
          onClick={toggle}
        >
          <Icon name="down" />
        </button>
      )}
    </section>
  );
}
