import './sources.css';

interface RefTagProps {
  className?: string;
  /** Kind of the source; some have a colour of their own. */
  type?: string;
  text: string;
}

/** Names the kind of a source in a word. */
export const RefTag = ({ className = '', type = '', text }: RefTagProps) => (
  <span className={`ref-tag color-${type} ${className}`.trim()}>{text}</span>
);
