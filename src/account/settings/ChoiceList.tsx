import { ListRow } from '~/ui/controls/ListRow';
import { SettingsSection } from './SettingsRow';

interface ChoiceListProps {
  title: string;
  options: { key: string; label: string; description?: string }[];
  /** Key of the present choice. */
  value: string;
  disabled?: boolean;
  onChoose: (key: string) => void;
}

/** A few values of which one holds, all in sight. */
export const ChoiceList = ({ title, options, value, disabled, onChoose }: ChoiceListProps) => (
  <SettingsSection title={title}>
    <div role="radiogroup" aria-label={title}>
      {options.map(({ key, label, description }) => (
        <ListRow
          key={key}
          role="radio"
          aria-checked={key === value}
          isSelected={key === value}
          title={label}
          description={description}
          disabled={disabled}
          onClick={() => onChoose(key)}
        />
      ))}
    </div>
  </SettingsSection>
);
