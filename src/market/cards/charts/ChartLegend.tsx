import './ChartLegend.css';

/** What the lines of a chart are called. */
export const ChartLegend = ({ items }: { items: readonly { label: string; color: string }[] }) => (
  <ul className="chart-legend">
    {items.map(({ label, color }) => (
      <li key={label}>
        <i style={{ background: color }} />
        {label}
      </li>
    ))}
  </ul>
);
