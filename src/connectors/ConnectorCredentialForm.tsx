/*
 * Renders a bottom sheet with one input for each field in the connector's authForm and hands the
 * typed values to onSubmit; it sends nothing itself. Typing fills `values`, submitting works out
 * which required keys are blank, and the keys in `missing` draw the error lines until their field
 * is edited. A single field of a type it can't draw replaces all inputs with a message and a close
 * button.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { FormField } from '~/ui/controls/FormField';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import type { Connector } from './Connector';
import { connectorDisplayName, missingRequiredFields, pickConnectorText } from './connectorHelpers';
import './ConnectorCredentialForm.css';

interface ConnectorCredentialFormProps {
  connector: Connector;
  locale: string;
  /** What was filled in is on its way. */
  busy: boolean;
  onClose: () => void;
  /** The values by the keys of the fields. */
  onSubmit: (values: Record<string, string>) => void;
}

/** Asks for what an outside service wants to know, such as a key. */
export function ConnectorCredentialForm({
  connector,
  locale,
  busy,
  onClose,
  onSubmit,
}: ConnectorCredentialFormProps) {
  const { t } = useTranslation();
  const [values, setValues] = useState<Record<string, string>>({});
  const [missing, setMissing] = useState<string[]>([]);
  const { fields, intro } = connector.display?.authForm ?? {};
  const shown = fields ?? [];
  // A field without a type counts as text. The test also holds for an empty list, so a connector
  // with nothing but an intro still gets a submit button, which then hands over an empty object.
  const isSupported = shown.every(({ type }) => !type || type === 'text' || type === 'password');
  const title = t('connectors.credential.title', { name: connectorDisplayName(connector, locale) });
  const introduction = pickConnectorText(intro, locale);

  const submit = () => {
    // Blank is judged on the trimmed text, but the values go out as typed, spaces included.
    const empty = missingRequiredFields(shown, values);
    setMissing(empty);
    if (!empty.length) onSubmit(values);
  };

  return (
    <BottomSheet visible title={title} onClose={onClose} isLocked={busy}>
      <SheetHeading
        title={title}
        closeLabel={t('connectors.mobile.close')}
        onClose={onClose}
        isLocked={busy}
      />
      <form
        className="connector-form"
        noValidate
        onSubmit={(event) => {
          // Without this the browser would send the form itself and load the page anew. As
          // noValidate turns off its own check of `required`, `missing` alone decides what is
          // reported.
          event.preventDefault();
          if (!busy) submit();
        }}
      >
        {introduction && <p>{introduction}</p>}
        {isSupported ? (
          shown.map(({ key, label, type, required }) => {
            const name = pickConnectorText(label, locale) || key;
            const isMissing = missing.includes(key);
            return (
              <div key={key}>
                <FormField label={name}>
                  <input
                    type={type === 'password' ? 'password' : 'text'}
                    // Nobody's login: the browser has nothing to fill in, and nothing to keep.
                    autoComplete={type === 'password' ? 'new-password' : 'off'}
                    autoCapitalize="none"
                    spellCheck={false}
                    required={required}
                    aria-invalid={isMissing}
                    disabled={busy}
                    value={values[key] ?? ''}
                    onChange={({ target }) => {
                      // Built on the previous state, so edits to other fields are kept. A field
                      // never touched has no key here.
                      setValues((before) => ({ ...before, [key]: target.value }));
                      // Any edit lifts the mark, even one that leaves the field blank; the next
                      // submit checks again.
                      setMissing((before) => before.filter((one) => one !== key));
                    }}
                  />
                </FormField>
                {isMissing && (
                  <p className="connector-form__missing" role="alert">
                    {t('connectors.form.required', { name })}
                  </p>
                )}
              </div>
            );
          })
        ) : (
          <p role="status">{t('connectors.mobile.fieldUnsupported')}</p>
        )}
        {isSupported ? (
          <Button type="submit" kind="filled" disabled={busy}>
            {t(busy ? 'connectors.credential.submitting' : 'connectors.credential.submit')}
          </Button>
        ) : (
          <Button onClick={onClose}>{t('connectors.mobile.close')}</Button>
        )}
      </form>
    </BottomSheet>
  );
}
