import './Spinner.css';

/** Something is on its way. */
export function Spinner() {
  return <span className="orvex-spinner" role="status" aria-label="loading" />;
}
