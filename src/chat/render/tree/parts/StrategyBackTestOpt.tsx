import './StrategyBackTestOpt.css';

/** What it holds beside its texts goes with the question. */
interface StrategyOption {
  label?: string;
  description?: string;
  question: string;
  [name: string]: unknown;
}

interface StrategyBackTestOptProps {
  title?: string;
  options?: StrategyOption[];
  onQuestion?: (request: { question: string }) => void;
}

/** Strategies to test: choosing one asks for it. */
export function StrategyBackTestOpt({ title, options = [], onQuestion }: StrategyBackTestOptProps) {
  if (!options.length) return null;
  return (
    <section className="strategy-options">
      <h4>{title}</h4>
      {options.map(({ label, description, ...request }) => (
        <button
          type="button"
          key={request.question}
          disabled={!onQuestion}
          onClick={() => onQuestion?.(request)}
        >
          <b>{label || request.question}</b>
          {description && <span>{description}</span>}
        </button>
      ))}
    </section>
  );
}
