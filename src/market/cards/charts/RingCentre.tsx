import { useTextScale } from '~/ui/useTextScale';
import './RingCentre.css';

interface RingCentreProps {
  title: string;
  value: string;
}

/** Two lines in the middle of the ring that they lie on, which doesn't grow with the text. */
export const RingCentre = ({ title, value }: RingCentreProps) => (
  <p className="ring-centre" style={{ transform: `scale(${1 / useTextScale()})` }}>
    {title}
    <b>{value}</b>
  </p>
);
