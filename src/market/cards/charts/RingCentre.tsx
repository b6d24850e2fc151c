import './RingCentre.css';

interface RingCentreProps {
  title: string;
  value: string;
}

/** Two lines in the middle of the ring that they lie on. */
export const RingCentre = ({ title, value }: RingCentreProps) => (
  <p className="ring-centre">
    {title}
    <b>{value}</b>
  </p>
);
