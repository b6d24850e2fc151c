/*
 * Builds a form from a list of params and hands the trimmed values, by param key, to `onConfirm`.
 * What is typed lies in one record over the defaults of the params, so field values, the disabled
 * state of the save button and the result all come from `valueOf`. With business code 501 the
 * fields suggest indices, and the params flagged as key or name merge into a single search box
 * that fills them together. The caller decides when the sheet closes; the typed text is dropped
 * after that.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { TextField } from '~/ui/controls/TextField';
import { FormSheet } from '~/ui/sheet/FormSheet';
import './AddAnchorModal.css';
import { type AnchorParam, localized } from './agentPageTexts';
import { IndexField } from './IndexField';

interface AddAnchorModalProps {
  visible: boolean;
  title?: string;
  params: readonly AnchorParam[];
  existingNames: readonly string[];
  /** What was entered is being saved. */
  confirmLoading: boolean;
  businessCode: number | string;
  onClose: () => void;
  onConfirm: (values: Record<string, string>) => void;
}

/** Its fields are names and codes of indices. */
const INDEX_ENHANCEMENT = '501';
/**
 * Key in `typed` for the text shown in the search box. `confirm` walks the params, so this entry
 * stays out of the values as long as no param has the same key.
 */
const LINKED = '__linked__';

const isLinked = ({ keyFlag, nameFlag }: AnchorParam) => !!keyFlag || !!nameFlag;
/** Says of itself that it is neither. */
const isOptional = ({ keyFlag, nameFlag }: AnchorParam) => keyFlag === false && nameFlag === false;

/** Asks for the subject that an agent is to follow. */
export function AddAnchorModal({
  visible,
  title,
  params,
  existingNames,
  confirmLoading,
  businessCode,
  onClose,
  onConfirm,
}: AddAnchorModalProps) {
  const { t } = useTranslation();
  const isEnglish = useAppLanguage() === 'en-US';
  const [typed, setTyped] = useState<Record<string, string>>({});
  const [error, setError] = useState('');

  // Compared as text, since the code may come as the number 501 or as '501'.
  const suggests = String(businessCode) === INDEX_ENHANCEMENT;
  const codeParam = params.find(({ keyFlag }) => keyFlag);
  const nameParam = params.find(({ nameFlag }) => nameFlag);
  // Without a flagged param there is nothing for the search box to fill, so each param then keeps
  // a field of its own.
  const isSearch = suggests && params.some(isLinked);
  const fields = isSearch ? params.filter((param) => !isLinked(param)) : params;
  // `??` lets a field that was emptied stay empty: a typed '' wins over the default, which shows
  // just until the first change.
  const valueOf = ({ key, value }: AnchorParam) => typed[key] ?? String(value ?? '');
  const hint = (param: AnchorParam | undefined) => localized(param?.description, isEnglish);

  // Merges into the latest record, so one call can fill several fields. Each change also takes
  // away the error, which spoke of the former text.
  const type = (values: Record<string, string>) => {
    setTyped((before) => ({ ...before, ...values }));
    setError('');
  };
  // Typing empties the linked params, so a code picked earlier can't be sent under a different
  // text. As flagged params are required, saving stays disabled until a suggestion is picked and
  // fills them again.
  const search = (text: string) =>
    type({ ...Object.fromEntries(params.filter(isLinked).map(({ key }) => [key, ''])), [LINKED]: text });

  const confirm = () => {
    const values = Object.fromEntries(params.map((param) => [param.key, valueOf(param).trim()]));
    // The value to compare is that of the param with `keyFlag`, else `user_input`. If that is
    // empty or absent, the comparison is skipped and the values go straight to `onConfirm`.
    const name = codeParam ? values[codeParam.key] : values.user_input;
    if (name && existingNames.includes(name)) setError(t('Agent_IndexAlreadyAdded'));
    else onConfirm(values);
  };
  // The component stays mounted while it is hidden, so its state outlives a closing; without this
  // the next opening would begin with the old text and error.
  const forget = () => {
    setTyped({});
    setError('');
  };

  return (
    <FormSheet
      title={title ?? t('AddAnchor')}
      visible={visible}
      onClose={onClose}
      afterClose={forget}
      isSaving={confirmLoading}
      save={{
        label: t('confirm'),
        busyLabel: t('loading'),
        isDisabled: !params.every((param) => isOptional(param) || valueOf(param).trim()),
        onClick: confirm,
      }}
    >
      <div className={`orvex-anchor-fields ${suggests ? 'orvex-anchor-fields--suggesting' : ''}`}>
        {isSearch && (
          <IndexField
            label={hint(codeParam) ?? hint(nameParam) ?? t('Agent_IndexPlaceholder')}
            value={typed[LINKED] ?? ''}
            textOf={({ zoltCode, name }) => `${zoltCode}-${name}`}
            onChange={search}
            onPick={({ zoltCode, name }) =>
              type({
                ...(nameParam && { [nameParam.key]: name }),
                ...(codeParam && { [codeParam.key]: zoltCode }),
                [LINKED]: `${zoltCode}-${name}`,
              })
            }
          />
        )}
        {fields.map((param) => {
          const label = hint(param) ?? '';
          // Typed text counts here as it stands, unlike in the search box; picking a suggestion
          // merely replaces it with the name.
          const change = (value: string) => type({ [param.key]: value });
          return suggests ? (
            <IndexField
              key={param.key}
              label={label}
              value={valueOf(param)}
              textOf={({ name }) => name}
              onChange={change}
              onPick={({ name }) => change(name)}
            />
          ) : (
            <TextField
              key={param.key}
              aria-label={label}
              placeholder={label}
              value={valueOf(param)}
              onChange={({ target }) => change(target.value)}
            />
          );
        })}
        {error && (
          <p className="orvex-anchor-error" role="alert">
            {error}
          </p>
        )}
      </div>
    </FormSheet>
  );
}
