import { signedPercentText, trendOfPercent } from '~/market/data/lists/listRows';
import { TrendText } from '~/market/data/quotes/TrendText';

/** +1.25% in the colour of a rise. */
export const SignedPercent = ({ value }: { value: number | null }) => (
  <TrendText trend={trendOfPercent(value)}>{signedPercentText(value)}</TrendText>
);
