import './Placeholder.css';

interface PlaceholderProps {
  /** Lines of a text, rows with a picture, or boxes of the height of a card. */
  kind: 'lines' | 'rows' | 'cards';
  count?: number;
}

/** Stands in grey for what is on its way, about as tall, so that nothing jumps when it comes. */
export const Placeholder = ({ kind, count = 3 }: PlaceholderProps) => (
  <div className={`placeholder placeholder--${kind}`} aria-hidden>
    {Array.from({ length: count }, (_, position) => (
      <span key={position} className="placeholder__piece" />
    ))}
  </div>
);
