import { useTranslation } from 'react-i18next';
import { IconButton } from '~/ui/controls/IconButton';
import './FormField.css';

interface FormFieldProps {
  label: string;
  value: string;
  /** Hears the text as it is typed, also "1." on the way to a number. */
  onChange: (text: string) => void;
  placeholder?: string;
  isNumber?: boolean;
  className?: string;
}

/** A field with its name above it. */
export function FormField({
  label,
  value,
  onChange,
  placeholder,
  isNumber = false,
  className = '',
}: FormFieldProps) {
  const { t } = useTranslation();
  return (
    <div className={`holdings-field ${className}`.trim()}>
      <label>
        <span className="holdings-field__label">{label}</span>
        <input
          className="holdings-field__input"
          inputMode={isNumber ? 'decimal' : undefined}
          autoComplete="off"
          placeholder={placeholder}
          value={value}
          onChange={({ target }) => onChange(target.value)}
        />
      </label>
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
