/*
 * Draws a bar of eight coloured segments from buy to sell and, when there is a usable rating, a
 * marker on it with a stretch reaching up to it.
 */
import './RatingDistributionBar.css';

const SEGMENTS = ['#f62c30', '#f66532', '#f79e44', '#fbd14c', '#aeef64', '#0ebe52', '#088137', '#0a4d27'];

/** Where a rating stands between a clear buy and a clear sale. */
export function RatingDistributionBar({ latestRating }: { latestRating?: number }) {
  // Ratings run from 1 to 5, so 1 lands at 0%, 3 at 50% and 5 at 100%. Values beyond the ends are
  // held at the edge, as 0.5 is at 0%; zero, negative or missing ones give no marker.
  const place =
    latestRating && latestRating > 0 ? Math.max(0, Math.min(100, ((latestRating - 1) / 4) * 100)) : null;
  return (
    <div className="rating-bar" role="img" aria-label="机构评级分布">
      <b>买</b>
      <div className="rating-bar__scale">
        {place !== null && (
          <>
            <i className="rating-bar__reach" style={{ width: `${place}%` }} />
            <i className="rating-bar__marker" style={{ left: `${place}%` }} />
          </>
        )}
        {SEGMENTS.map((color) => (
          <span key={color} style={{ background: color }} />
        ))}
      </div>
      <b className="is-sell">卖</b>
    </div>
  );
}
