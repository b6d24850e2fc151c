import { memo, type ReactNode } from 'react';
import { pressProps } from '~/ui/touch/pressProps';
import { Icon } from '~/ui/icons/Icon';
import './ThinkingCollapse.css';

interface ThinkingCollapseProps {
  header?: ReactNode;
  children?: ReactNode;
  isExpanded?: boolean;
  /** Without it the panel stays as it is. */
  onToggle?: () => void;
  className?: string;
}

/**
 * A panel that opens below its header. Its content stays mounted while closed. The height is left to the style sheet:
 * the content may grow twenty times a second, and nobody has to measure it.
 */
export const ThinkingCollapse = memo(function ThinkingCollapse({
  header,
  children,
  isExpanded = false,
  onToggle,
  className = '',
}: ThinkingCollapseProps) {
  return (
    <section className={`thinking-collapse${isExpanded ? ' is-expanded' : ''} ${className}`.trim()}>
      <div className="thinking-collapse__header" aria-expanded={isExpanded} {...pressProps(onToggle)}>
        <Icon name="down" className="thinking-collapse__arrow" />
        <span>{header}</span>
      </div>
      <div className="thinking-collapse__content">
        <div className="thinking-collapse__inner">{children}</div>
      </div>
    </section>
  );
});
