import { useTranslation } from 'react-i18next';
import { FormField } from '~/ui/controls/FormField';
import { IconButton } from '~/ui/controls/IconButton';
import './HoldingField.css';

interface HoldingFieldProps {
  label: string;
  value: string;
  /** Hears the text as it is typed, also "1." on the way to a number. */
  onChange: (text: string) => void;
  placeholder?: string;
  isNumber?: boolean;
  className?: string;
}

/** A field of a holding, which can be emptied at a tap. */
export function HoldingField({
  label,
  value,
  onChange,
  placeholder,
  isNumber = false,
  className = '',
}: HoldingFieldProps) {
  const { t } = useTranslation();
  return (
    <div className={`holdings-field ${className}`.trim()}>
      <FormField label={label}>
        <input
          inputMode={isNumber ? 'decimal' : undefined}
          autoComplete="off"
          placeholder={placeholder}
          value={value}
          onChange={({ target }) => onChange(target.value)}
        />
      </FormField>
      {!isNumber && value && (
        <IconButton
          icon="close"
          className="holdings-field__clear"
          label={t('assetsHoldingsClearField')}
          onClick={() => onChange('')}
        />
      )}
    </div>
  );
}
