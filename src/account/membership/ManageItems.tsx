import './ManageItems.css';

/** What is known of a membership, line by line. */
export const ManageItems = ({ items }: { items: [label: string, value: string][] }) => (
  <dl className="manage-items">
    {items.map(([label, value]) => (
      <div key={label}>
        <dt>{label}</dt>
        <dd>{value}</dd>
      </div>
    ))}
  </dl>
);
