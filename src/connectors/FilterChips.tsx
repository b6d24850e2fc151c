import './FilterChips.css';

interface FilterChipsProps<Id extends string> {
  /** What is filtered, for screen readers. */
  label: string;
  options: readonly { id: Id; label: string }[];
  chosen: Id;
  onChoose: (id: Id) => void;
}

/** A row of filters below the tabs, of which one holds. */
export const FilterChips = <Id extends string>({
  label,
  options,
  chosen,
  onChoose,
}: FilterChipsProps<Id>) => (
  <div className="filter-chips" role="group" aria-label={label}>
    {options.map((option) => (
      <button
        key={option.id}
        type="button"
        aria-pressed={option.id === chosen}
        onClick={() => onChoose(option.id)}
      >
        {option.label}
      </button>
    ))}
  </div>
);
