import { Spinner } from '~/ui/Spinner';
import './RouteLoading.css';

/** Covers the page while the code of a screen is on its way. */
export function RouteLoading() {
  return (
    <div className="route-loading">
      <Spinner />
    </div>
  );
}
